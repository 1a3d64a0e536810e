#include "game/sdk/CallBackHandler.h"

namespace game {

void CallBackHandler::Run(int64_t callbackId, const std::any& data) {
    if (auto found = _handlers.find(callbackId); found != _handlers.end()) found->second->Execute(data);
}

void CallBackHandler::Execute(const std::any& data) {
    const auto self = _handlers.extract(id);  // it lives on until the reply has been worked off
    OnExecute(data);
}

void GetCacheSizeResultHandler::OnExecute(const std::any& data) {
    const auto& result = std::any_cast<const ResultData&>(data);
    if (auto complete = std::exchange(Complete, nullptr)) complete(result.Size);
}

}  // namespace game
