/*
 * Holds the few messages that must work without the game's content, such as the one about damaged
 * files, so they are compiled into the program. In picks the row for a language, and the public
 * methods take one text from it and fill in the folder, reason or file.
 */
#include "game/texts/FirstTexts.h"

#include "engine/platform/Application.h"

namespace game {

namespace {

using engine::Language;

// Rows are filled by position and the four texts have the same type, so two in the wrong order
// would still compile. The number of {} matters too: none in alreadyRunning, folder then reason in
// cannotKeepProgress, one in each of the others.
struct Texts {
    Language language;
    const char *alreadyRunning, *cannotKeepProgress, *damagedContent, *diskFull;
};
// English must stay first, because In falls back to the first row. The order of the rest is free.
constexpr Texts all[] = {
    {Language::English, "Hoppla! is already running. Please continue in its window.",
     "Your progress can’t be kept in {} ({}). Is the disk full, or the folder protected? Nothing is lost.",
     "The game’s own files are damaged: {} can’t be read. Please reinstall the game; your progress is kept.",
     "The disk is full, so your progress can’t be kept in {}. Please make some room; nothing is lost."},
    {Language::German, "Hoppla! läuft schon. Spiel einfach in seinem Fenster weiter.",
     "Dein Spielstand lässt sich nicht in {} sichern ({}). Ist die Platte voll oder der Ordner geschützt? Nichts ist verloren.",
     "Die Dateien des Spiels sind beschädigt: {} ist unlesbar. Installiere es bitte neu; dein Spielstand bleibt.",
     "Die Platte ist voll, dein Spielstand lässt sich nicht in {} sichern. Schaff bitte etwas Platz; nichts ist verloren."},
    {Language::French, "Hoppla! est déjà ouvert. Continue dans sa fenêtre.",
     "Impossible de garder ta partie dans {} ({}). Disque plein, ou dossier protégé ? Rien n’est perdu.",
     "Les fichiers du jeu sont abîmés : {} est illisible. Réinstalle-le ; ta partie est conservée.",
     "Le disque est plein : impossible de garder ta partie dans {}. Fais un peu de place ; rien n’est perdu."},
    {Language::Spanish, "Hoppla! ya está abierto. Sigue jugando en su ventana.",
     "No se puede guardar tu partida en {} ({}). ¿Disco lleno o carpeta protegida? No se ha perdido nada.",
     "Los archivos del juego están dañados: no se puede leer {}. Instálalo de nuevo; tu partida se conserva.",
     "El disco está lleno y no se puede guardar tu partida en {}. Haz un poco de sitio; no se ha perdido nada."},
    {Language::Portuguese, "Hoppla! já está aberto. Continue na janela dele.",
     "Não dá para guardar seu jogo em {} ({}). Disco cheio ou pasta protegida? Nada se perdeu.",
     "Os arquivos do jogo estão danificados: não dá para ler {}. Instale de novo; seu progresso continua.",
     "O disco está cheio e não dá para guardar seu jogo em {}. Libere um pouco de espaço; nada se perdeu."},
    {Language::Russian, "Hoppla! уже запущена. Продолжай в её окне.",
     "Игру нельзя сохранить в {} ({}). Диск заполнен или папка защищена? Ничего не потеряно.",
     "Файлы игры повреждены: {} не читается. Установи её заново; твоё сохранение останется.",
     "Диск заполнен, игру нельзя сохранить в {}. Освободи немного места; ничего не потеряно."},
    {Language::Japanese, "Hoppla! はすでに起動しています。そのウィンドウで続けてください。",
     "{} にセーブできません（{}）。ディスクの空きとフォルダーを確かめてください。データは無事です。",
     "ゲームのファイルがこわれています：{}。インストールし直してください。セーブデータは残ります。",
     "ディスクがいっぱいで、{} にセーブできません。空きを作ってください。データは無事です。"},
    {Language::ChineseSimplified, "Hoppla! 已经在运行。请在它的窗口里继续。",
     "无法把进度保存到 {}（{}）。是磁盘已满，还是文件夹受保护？进度没有丢失。",
     "游戏文件已损坏：无法读取 {}。请重新安装；你的进度会保留。",
     "磁盘已满，无法把进度保存到 {}。请腾出一些空间；进度没有丢失。"},
};

// An empty language means that of the system. The name must be spelled as NameOf gives it; a code
// such as "de" finds no row and gets English. The reference points into the constant table, so it
// stays valid.
const Texts& In(const std::string& language) {
    const std::string wanted = language.empty() ? NameOf(engine::Application::SystemLanguage()) : language;
    const Texts* found = std::ranges::find(all, wanted, [](const Texts& each) { return NameOf(each.language); });
    return found == std::end(all) ? all[0] : *found;
}

}  // namespace

// Returned as it stands without formatting, so braces in this text would be shown literally.
std::string FirstTexts::AlreadyRunning(const std::string& language) {
    return In(language).alreadyRunning;
}

std::string FirstTexts::CannotKeepProgress(const std::string& language, const std::string& folder, const std::string& reason) {
    // The row is chosen at run time, so fmt can't check it when compiling; fmt::runtime says so. A
    // row with more {} than arguments throws when it is shown, and one with fewer silently drops
    // the reason. With "Saves" and "denied" the English text begins "Your progress can’t be kept
    // in Saves (denied)."
    return fmt::format(fmt::runtime(In(language).cannotKeepProgress), folder, reason);
}

std::string FirstTexts::DiskFull(const std::string& language, const std::string& folder) {
    // Takes no reason, as the text names the full disk itself.
    return fmt::format(fmt::runtime(In(language).diskFull), folder);
}

std::string FirstTexts::DamagedContent(const std::string& language, const std::string& file) {
    // The one placeholder is the unreadable file here, not a folder.
    return fmt::format(fmt::runtime(In(language).damagedContent), file);
}

}  // namespace game
