// WriteAccountJob: stores an account and makes it the selected one. It takes over the saves of the account before it, so that
// whoever registers with the server keeps his progress.
#pragma once

#include "game/data/storage/AccountRecord.h"
#include "game/data/storage/DatabaseJob.h"

namespace game {

class WriteAccountJob final : public DatabaseJob {
public:
    explicit WriteAccountJob(AccountRecord account) : account(std::move(account)) {}
    void Run(PlayerFile& file) override;

private:
    const AccountRecord account;
};

}  // namespace game
