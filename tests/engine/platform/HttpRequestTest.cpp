/*
 * Sends requests to a small server on this machine and compares what both sides got. Each Server
 * thread takes one connection, reads until the request is whole, sends its fixed answer and
 * closes. Its text may be read only after Join, as the thread writes to it until then. Other tests
 * read file addresses or put a function in the place of the network.
 */
#include "engine/platform/HttpRequest.h"

#include <arpa/inet.h>
#include <gmock/gmock.h>
#include <sys/socket.h>
#include <unistd.h>

#include <thread>

#include "engine/platform/Workers.h"
#include "tests/engine/platform/DataFolder.h"

namespace engine {
namespace {

using testing::HasSubstr;
using testing::StartsWith;

// Whole means the empty line has come and, if the headers name a length, that many bytes after it.
// With "Content-Length: 4" and "ab" so far, 2 is less than 4 and the server reads on. Without a
// length, find gives npos, which is greater than end, so the headers are enough.
bool IsWhole(const std::string& request) {
    constexpr std::string_view Length = "Content-Length: ";
    const size_t end = request.find("\r\n\r\n"), length = request.find(Length);
    if (end == std::string::npos) return false;
    return length > end || request.size() - end - 4 >= std::stoul(request.substr(length + Length.size()));
}

// Gives one answer to whoever asks next, and keeps what he has said.
class Server {
public:
    explicit Server(std::string answer) : listener(socket(AF_INET, SOCK_STREAM, 0)) {
        // Port 0 lets the system choose a free one; getsockname then tells which, for the address.
        sockaddr_in place{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
        socklen_t size = sizeof place;
        bind(listener, reinterpret_cast<sockaddr*>(&place), size);
        listen(listener, 1);
        getsockname(listener, reinterpret_cast<sockaddr*>(&place), &size);
        address = fmt::format("http://127.0.0.1:{}", ntohs(place.sin_port));
        // Started in the body and not in the initializer list, when the members it uses through
        // this exist.
        thread = std::thread([this, answer = std::move(answer)] {
            const int client = accept(listener, nullptr, nullptr);
            char part[4096];
            while (client >= 0 && !IsWhole(heard)) {
                const ssize_t read = recv(client, part, sizeof part, 0);
                if (read <= 0) break;
                heard.append(part, static_cast<size_t>(read));
            }
            // Without MSG_NOSIGNAL, a client that has already left would end the test program with
            // SIGPIPE.
            send(client, answer.data(), answer.size(), MSG_NOSIGNAL);
            close(client);
        });
    }
    ~Server() { Join(); }
    void Join() {
        if (!thread.joinable()) return;
        // Wakes a thread still waiting in accept, else join would hang when nobody connected. The
        // listener is closed only after the join, so its number can't be given to something else
        // while the thread uses it.
        shutdown(listener, SHUT_RDWR);
        thread.join();
        close(listener);
    }

    std::string address, heard;

private:
    int listener;
    std::thread thread;
};

TEST(HttpRequestTest, AsksAndIsAnswered) {
    Server server("HTTP/1.1 200 OK\r\nX-Kind:  good \r\nContent-Length: 4\r\n\r\nyes!");
    HttpRequest request(server.address + "/a?b=c", HttpMethod::Post);
    request.headers["X-Mine"] = "1";
    request.SetForm({{"name", "a&b ü"}, {"x", "1"}});
    bool isTold = false;
    // The callback is run by Workers::Finish, so the loop below has to go on calling it until
    // isTold is set.
    request.Start([&] { isTold = true; });
    while (!isTold) Workers::Finish(true);
    server.Join();
    EXPECT_EQ(request.reply.result, HttpResult::Done);
    EXPECT_EQ(request.reply.code, 200);
    EXPECT_EQ(request.reply.body, "yes!");
    // The name is found whatever its case, and the spaces around the value are gone.
    EXPECT_EQ(request.reply.Header("X-KIND"), "good");
    EXPECT_THAT(server.heard, StartsWith("POST /a?b=c HTTP/1.1\r\n"));
    EXPECT_THAT(server.heard, HasSubstr("X-Mine: 1\r\n"));
    EXPECT_THAT(server.heard, HasSubstr("Content-Type: application/x-www-form-urlencoded\r\n"));
    // In a form "&" within a value becomes %26, the space %20 and ü its two UTF-8 bytes, so only
    // the "&" between the fields remains.
    EXPECT_THAT(server.heard, HasSubstr("\r\n\r\nname=a%26b%20%C3%BC&x=1"));

    Server other("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n");
    HttpRequest message(other.address, HttpMethod::Post);
    message.body = "{}";
    message.Perform();
    other.Join();
    EXPECT_THAT(other.heard, HasSubstr("Content-Type: application/octet-stream\r\n"));
}

TEST(HttpRequestTest, SaysWhatWentWrong) {
    // The code alone doesn't tell success: a reply that breaks off or is too long has 200 and
    // still counts as NetworkError. A redirect to a file isn't followed, and its 302 is kept.
    struct {
        const char* answer;
        HttpResult result;
        int64_t code;
        const char* error;
    } cases[] = {
        {"HTTP/1.1 404 No\r\nContent-Length: 2\r\n\r\nno", HttpResult::HttpError, 404, "404"},
        {"HTTP/1.1 200 OK\r\nContent-Length: 200\r\n\r\nhalf", HttpResult::NetworkError, 200, ""},
        {"", HttpResult::NetworkError, 0, ""},
        {"HTTP/1.1 200 OK\r\nContent-Length: 12\r\n\r\nmuch too long", HttpResult::NetworkError, 200, "too long"},
        {"HTTP/1.1 302 There\r\nLocation: file:///etc/hostname\r\nContent-Length: 0\r\n\r\n", HttpResult::NetworkError, 302, ""},
    };
    for (const auto& [answer, result, code, error] : cases) {
        Server server(answer);
        HttpRequest request(server.address);
        request.largestBody = 10;
        const HttpReply reply = request.Perform();
        EXPECT_EQ(reply.result, result) << answer;
        EXPECT_EQ(reply.code, code) << answer;
        EXPECT_THAT(reply.error, HasSubstr(error));
        // An empty expected text is found in everything, so this makes sure there is an error text
        // at all.
        EXPECT_NE(reply.error, "");
    }
}

TEST(HttpRequestTest, ReadsNoFilesButThoseOfItsFolder) {
    DataFolder data;
    WriteFile(data.path + "/own", "mine");
    // A refused address shows as an empty body.
    auto read = [&](const std::string& address) {
        HttpRequest request(address);
        request.readableFolder = data.path;
        return request.Perform().body;
    };
    EXPECT_EQ(read("file://" + data.path + "/own"), "mine");
    EXPECT_EQ(read("file://" + data.path + "/../../etc/passwd"), "");
    EXPECT_EQ(read("file://" + data.path + "/%2e%2e/%2e%2e/etc/passwd"), "");
    EXPECT_EQ(read("file:///etc/passwd"), "");
    // The link lies in the folder but its target doesn't, and the target is what counts.
    std::filesystem::create_symlink("/etc/passwd", data.path + "/link");
    EXPECT_EQ(read("file://" + data.path + "/link"), "");
}

TEST(HttpRequestTest, ForgetsWhoDoesntWait) {
    HttpRequest::answerForTests = [](const HttpRequest&) { return HttpReply{.result = HttpResult::Done}; };
    // The request is destroyed at the end of this statement, before Finish could run its callback.
    std::make_unique<HttpRequest>("https://nobody.invalid")->Start([] { ADD_FAILURE(); });
    Workers::Finish(true);
    // The function is static and would otherwise answer the requests of later tests too.
    HttpRequest::answerForTests = {};
}

}  // namespace
}  // namespace engine
