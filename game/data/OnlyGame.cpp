#include "game/data/OnlyGame.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <stdexcept>

#include "engine/platform/Application.h"
#include "game/config/DeviceKey.h"
#include "game/data/SqlFile.h"

namespace game {

namespace {

using engine::Language;

// These are needed before any content is open.
struct Answer {
    Language language;
    const char* text;
};
constexpr Answer answers[] = {
    {Language::English, "Hoppla! is already running. Please go on in its window."},
    {Language::German, "Hoppla! läuft schon. Spiel einfach in seinem Fenster weiter."},
    {Language::French, "Hoppla! est déjà ouvert. Continue dans sa fenêtre."},
    {Language::Spanish, "Hoppla! ya está abierto. Sigue jugando en su ventana."},
    {Language::Portuguese, "Hoppla! já está aberto. Continue na janela dele."},
    {Language::Russian, "Hoppla! уже запущена. Продолжай в её окне."},
    {Language::Japanese, "Hoppla! はすでに起動しています。そのウィンドウで続けてください。"},
    {Language::ChineseSimplified, "Hoppla! 已经在运行。请在它的窗口里继续。"},
};

// The player's own choice stands in the copy: the file itself belongs to the other game.
std::string LanguageOfPlayer(const std::string& folder) {
    try {
        SqlFile copy(folder + "/player-copy.db", SqlFile::Mode::OnlyRead);
        SqlRows chosen = copy.Ask("SELECT value FROM KeyValDevice WHERE key = ?", static_cast<int>(DeviceKey::Lang));
        if (chosen.Next() && !chosen.Text(0).empty()) return chosen.Text(0);
    } catch (const SqlError&) {
        // Nothing is saved yet.
    }
    return NameOf(engine::Application::SystemLanguage());
}

}  // namespace

OnlyGame::OnlyGame(const std::string& folder)
    : lock(open((folder + "/running.lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600)) {
    // A folder that can't be used is reported when the player's file is opened.
    if (lock < 0 || flock(lock, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return;
    close(lock);
    const std::string language = LanguageOfPlayer(folder);
    const Answer* answer = std::ranges::find(answers, language, [](const Answer& each) { return NameOf(each.language); });
    throw std::runtime_error(answer == std::end(answers) ? answers[0].text : answer->text);
}

OnlyGame::~OnlyGame() {
    if (lock >= 0) close(lock);
}

}  // namespace game
