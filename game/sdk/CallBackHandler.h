// CallBackHandler: requests that wait for the reply of a script, which brings their number back.
//
//     auto& handler = CallBackHandler::Make<GetCacheSizeResultHandler>([](int64_t bytes) { ... });
//     Send("getCacheSize", handler.id);
//     CallBackHandler::Run(id, ResultData{bytes});  // when the reply comes; a second one finds nobody
#pragma once

#include <any>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <utility>

namespace game {

class CallBackHandler {
public:
    virtual ~CallBackHandler() = default;
    CallBackHandler(const CallBackHandler&) = delete;
    CallBackHandler& operator=(const CallBackHandler&) = delete;

    // It lives until its reply has come.
    template <class Handler, class... Arguments>
    static Handler& Make(Arguments&&... arguments) {
        auto made = std::make_shared<Handler>(std::forward<Arguments>(arguments)...);
        _handlers[made->id] = made;
        return *made;
    }
    static void Run(int64_t callbackId, const std::any& data);

    const int64_t id = ++_callBackId;

    void Execute(const std::any& data);
    // The last number given to anybody; for one's own take `id`.
    static int64_t GetCallBackID() { return _callBackId; }

protected:
    CallBackHandler() = default;
    virtual void OnExecute(const std::any& data) = 0;

private:
    static inline std::map<int64_t, std::shared_ptr<CallBackHandler>> _handlers;
    static inline int64_t _callBackId = 0;
};

struct ResultData {
    int64_t Size;  // bytes
};

class GetCacheSizeResultHandler final : public CallBackHandler {
public:
    explicit GetCacheSizeResultHandler(std::function<void(int64_t size)> complete) : Complete(std::move(complete)) {}

    std::function<void(int64_t size)> Complete;

protected:
    void OnExecute(const std::any& data) override;
};

}  // namespace game
