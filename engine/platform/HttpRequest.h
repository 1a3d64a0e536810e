// HttpRequest: asks a server of the web, beside the frames.
//
//     auto request = std::make_shared<HttpRequest>("https://example.org/scores");
//     request->headers["Accept"] = "application/json";
//     request->Start([request] {
//         if (request->reply.result == HttpResult::Done) Read(request->reply.body);
//     });
//
// The peer's certificate and name are always checked. Whoever lets go of a request before its end cancels it.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

#include "engine/core/Enum.h"

namespace engine {

// HttpError: the server has answered, with a code from 400 on.
ENGINE_ENUM(HttpMethod, uint8_t, Get, Head, Post)
ENGINE_ENUM(HttpResult, uint8_t, None, Done, NetworkError, HttpError)

struct HttpReply {
    HttpResult result = HttpResult::None;
    int64_t code = 0;  // 0 without an answer
    std::string error, body;
    std::map<std::string, std::string> headers;  // their names in small letters

    // Empty for one that isn't there. Large and small letters are alike.
    std::string Header(std::string_view name) const;
};

class HttpRequest {
public:
    explicit HttpRequest(std::string address, HttpMethod method = HttpMethod::Get)
        : address(std::move(address)), method(method) {}
    ~HttpRequest();
    HttpRequest(const HttpRequest&) = delete;
    HttpRequest& operator=(const HttpRequest&) = delete;

    std::string address;
    HttpMethod method;
    std::map<std::string, std::string> headers;
    std::string body;               // of a Post
    float limit = 0;                // seconds for all of it; 0: 30
    size_t largestBody = 64 << 20;  // a longer answer is a network error
    std::string readableFolder;     // addresses that begin with "file://" must lie in it; without one there are none
    // Fields of a form as the body of a Post.
    void SetForm(const std::map<std::string, std::string>& fields);

    // Main thread, once. `done` runs there too, in a later frame.
    void Start(std::function<void()> done = {});
    bool IsDone() const { return reply.result != HttpResult::None; }
    HttpReply reply;

    // Waits for the answer. Any thread.
    HttpReply Perform() const;

    // As a part of an address.
    static std::string Encode(std::string_view text);

    // Answers in the place of the web, while it is set: for tests.
    static inline std::function<HttpReply(const HttpRequest&)> answerForTests;

private:
    HttpReply ReadOwnFile() const;

    std::shared_ptr<bool> isWanted;  // false: nobody waits for it any more. Main thread
};

}  // namespace engine
