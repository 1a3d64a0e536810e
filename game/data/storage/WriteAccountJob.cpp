/*
 * Protects the password of one account, writes the account's row over one with the same key, and
 * then selects it in the player file.
 */
#include "game/data/storage/WriteAccountJob.h"

#include <stdexcept>

#include "engine/platform/Secret.h"
#include "game/data/storage/PlayerFile.h"

namespace game {

void WriteAccountJob::Run(PlayerFile& file) {
    std::optional<std::string> password = account.password;
    // An empty password is stored as it is; a failed protection throws below, before any row is
    // written.
    if (!account.password.empty()) password = engine::ProtectSecret(account.password);
    if (!password) throw std::runtime_error("the password of the account can't be protected");
    file.Tables().Run("INSERT OR REPLACE INTO Accounts (id, name, password) VALUES (?, ?, ?)", account.accountId, account.name,
                      *password);
    file.SelectAccount(account.accountId);
}

}  // namespace game
