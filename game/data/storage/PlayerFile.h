// PlayerFile: where all that the player has earned lies on the disk.
//
// A database holds the settings of the device, the accounts, and the last two good saves of each account. Behind every
// change a copy of the whole is written into a second file. When one of them is damaged or has fallen behind, it is set aside
// under another name, and the newest good save is taken from what is left. Where somebody has copied the file of another
// player, or of another computer, over this one, that is played, and the copy of what was here is kept as "player-other-1.db".
// Used by one thread, by one copy of the game at a time.
#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "game/data/storage/PlayerTables.h"
#include "game/data/storage/SaveBlock.h"

namespace game {

enum class TextId : int32_t;

class PlayerFile {
public:
    // Makes what is missing. Throws a std::runtime_error with a text for the player when this folder can't be used.
    explicit PlayerFile(std::string folder);
    ~PlayerFile();
    PlayerFile(const PlayerFile&) = delete;
    PlayerFile& operator=(const PlayerFile&) = delete;

    // What the player has chosen, also while somebody else uses the folder. Empty: nothing yet.
    static std::string LanguageIn(const std::string& folder);

    // Any thread.
    static bool IsDiskFull(const std::string& folder);

    // All of the work is safely on the disk on return, or, when this throws, nothing of it has happened. It may run a
    // second time, should the file turn out to be damaged.
    void Change(const std::function<void()>& work);

    // ---- within the work
    SqlFile& Tables() { return *tables; }
    // The newest good save; none for a player who has never saved, and for one whose saves are all damaged.
    std::optional<SaveBlock> ReadSave(int64_t account);
    void WriteSave(int64_t account, const SaveBlock& save);
    // The one that plays; 1 at first.
    int64_t SelectedAccount();
    // A newly selected one takes over the saves of the one before it.
    void SelectAccount(int64_t account);
    // Forgets the player.
    void Empty();

    // What has happened to the files since the last call that the player should know.
    std::vector<TextId> TakeNews() { return std::exchange(news, {}); }

private:
    void Lock();
    void EnsureOpen();
    void Open();
    void OpenOrRestore();
    void KeepOther(PlayerTables& file);
    void Replace(const SqlError& damage);
    int64_t NewestGenerationOfCopy(int64_t newest) const;
    bool HasCopyOf(PlayerTables& file) const;
    bool PrepareReplacement() const;
    bool PrepareReplacement(const std::string& from) const;
    std::vector<std::filesystem::path> FilesSetAside() const;
    bool SalvageSave();
    std::string Replacement() const { return path + ".part"; }
    static void SetAside(const std::string& path);
    void WriteCopy();
    std::vector<SaveBlock> SavesIn(SqlFile& file, int64_t account) const;
    void Tell(TextId text, const std::string& what);

    const std::string folder, path, copyPath;
    const std::string start;  // of the game, in the file's history
    int lock = -1;
    std::unique_ptr<PlayerTables> tables;  // none after a failure, until the next change
    bool saveWasRead = false;              // until then the copy may be better than the tables
    std::vector<TextId> news;
};

}  // namespace game
