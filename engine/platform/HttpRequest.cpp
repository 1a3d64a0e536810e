#include "engine/platform/HttpRequest.h"

#include <curl/curl.h>

#include <filesystem>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/platform/Application.h"
#include "engine/platform/Workers.h"

namespace engine {

namespace {

constexpr float UsualLimit = 30;  // seconds
constexpr std::string_view FileScheme = "file://";

struct Transfer {
    HttpReply reply;
    size_t largestBody;
    bool isTooLong = false;

    static size_t TakeBody(const char* data, size_t, size_t size, Transfer* transfer) {
        std::string& body = transfer->reply.body;
        // Checked before appending, so the body never outgrows the limit: with largestBody 10 and
        // 8 bytes stored, 3 more would make 11 and are refused. Taking 0 bytes of a piece that has
        // some makes curl stop with an error.
        transfer->isTooLong = body.size() + size > transfer->largestBody;
        if (transfer->isTooLong) return 0;
        body.append(data, size);
        return size;
    }
    static size_t TakeHeader(const char* data, size_t, size_t size, Transfer* transfer) {
        const std::string_view line(data, size);
        if (line.starts_with("HTTP/")) transfer->reply.headers.clear();  // another answer, after a redirection
        // Split at the first colon only, so that a URL as value keeps its own. When a name comes
        // twice, the last value stays.
        if (const size_t colon = line.find(':'); colon != std::string_view::npos)
            transfer->reply.headers[ToLower(line.substr(0, colon))] = Trim(line.substr(colon + 1));
        return size;
    }
    // Anything but 0 makes curl give up, so quitting needn't wait for the time limit. The reply is
    // then a NetworkError.
    static int IsOver(void*, curl_off_t, curl_off_t, curl_off_t, curl_off_t) { return Application::IsQuitting(); }
};

struct Freeing {
    void operator()(CURL* request) const { curl_easy_cleanup(request); }
    void operator()(curl_slist* list) const { curl_slist_free_all(list); }
};

HttpReply Failure(std::string error) {
    return {.result = HttpResult::NetworkError, .error = std::move(error)};
}

// Its own name can't lead out of the folder, nor can a link in it.
bool LiesIn(const std::string& folder, const std::string& path) {
    std::error_code error;
    const auto file = std::filesystem::weakly_canonical(path, error);
    const auto root = std::filesystem::weakly_canonical(folder, error);
    // Compared part by part, after links and ".." are resolved: from "/data/app", the file
    // "/data/app/../other/x" is "../other/x" and "/data/apple" is "../apple". Both begin with ".."
    // and are refused.
    const auto way = file.lexically_relative(root);
    return !folder.empty() && !way.empty() && *way.begin() != "..";
}

}  // namespace

std::string HttpReply::Header(std::string_view name) const {
    auto found = headers.find(ToLower(name));
    return found == headers.end() ? "" : found->second;
}

HttpRequest::~HttpRequest() {
    // Null if Start was never called, as in the copies that the workers run.
    if (isWanted) *isWanted = false;
}

std::string HttpRequest::Encode(std::string_view text) {
    std::string encoded;
    for (const char letter : text) {
        // A char may be negative, which isalnum must not get, hence the cast. It goes byte by
        // byte: a space becomes "%20", and "é" in UTF-8 becomes "%C3%A9".
        const bool isPlain =
            std::isalnum(static_cast<unsigned char>(letter)) || std::string_view("-._~").find(letter) != std::string_view::npos;
        encoded += isPlain ? std::string(1, letter) : fmt::format("%{:02X}", static_cast<unsigned char>(letter));
    }
    return encoded;
}

void HttpRequest::SetForm(const std::map<std::string, std::string>& fields) {
    body.clear();
    // In the order of the names: q = "a b" and page = "2" give "page=2&q=a%20b".
    for (const auto& [name, value] : fields) body += (body.empty() ? "" : "&") + Encode(name) + "=" + Encode(value);
    headers["Content-Type"] = "application/x-www-form-urlencoded";
}

void HttpRequest::Start(std::function<void()> done) {
    // The work has a request of its own, since this one may be gone before its end.
    auto work = std::make_shared<HttpRequest>(address, method);
    work->headers = headers;
    work->body = body;
    work->limit = limit;
    work->largestBody = largestBody;
    work->readableFolder = readableFolder;
    // Shared with the second function below, which must look at it before it touches `this`. Both
    // it and the destructor belong to the main thread, so a plain bool will do.
    isWanted = std::make_shared<bool>(true);
    Workers::RunApart([work] { work->reply = work->Perform(); },
                      [this, work, wanted = isWanted, done = std::move(done)] {
                          if (!*wanted) return;
                          reply = std::move(work->reply);
                          if (done) done();
                      });
}

HttpReply HttpRequest::ReadOwnFile() const {
    const std::string path = address.substr(FileScheme.size());
    if (!LiesIn(readableFolder, path)) return Failure("that file may not be read");
    std::error_code error;
    const uintmax_t size = std::filesystem::file_size(path, error);
    // After an error `size` is the largest possible number, so `error` is asked first; the last
    // line then reports the failure.
    if (!error && size > largestBody) return Failure("the file is too long");
    HttpReply reply{.result = HttpResult::Done};
    return !error && ReadFile(path, reply.body) ? reply : Failure("the file can't be read");
}

HttpReply HttpRequest::Perform() const {
    if (address.starts_with(FileScheme)) return ReadOwnFile();
    if (answerForTests) return answerForTests(*this);
    // A static in a function is initialised once, even if several workers arrive together.
    static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
    const std::unique_ptr<CURL, Freeing> request(ready == CURLE_OK ? curl_easy_init() : nullptr);
    if (!request) return Failure("there is no client for the web");

    Transfer transfer{.largestBody = largestBody};
    std::array<char, CURL_ERROR_SIZE> error{};
    std::unique_ptr<curl_slist, Freeing> lines;
    auto add = [&lines](const std::string& line) { lines.reset(curl_slist_append(lines.release(), line.c_str())); };
    bool isKindKnown = method != HttpMethod::Post;
    for (const auto& [name, value] : headers) {
        const std::string line = name + ": " + value;
        // With a line break, one value could add further header lines to the request.
        if (line.find_first_of("\r\n") != std::string::npos) return Failure("a header has a line break");
        isKindKnown |= EqualIgnoringCase(name, "Content-Type");
        add(line);
    }
    if (!isKindKnown) add("Content-Type: application/octet-stream");  // or curl would call it a form
    // curl takes the value as a variable argument and can't convert it, so numbers need the exact
    // type, such as 1L. It copies neither the header list nor the posted body: both must last
    // until curl_easy_perform returns.
    auto set = [&request](CURLoption option, auto value) { curl_easy_setopt(request.get(), option, value); };
    set(CURLOPT_URL, address.c_str());
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    set(CURLOPT_FOLLOWLOCATION, 1L);
    set(CURLOPT_MAXREDIRS, 5L);
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_TIMEOUT_MS, static_cast<long>((limit > 0 ? limit : UsualLimit) * 1000));
    set(CURLOPT_ERRORBUFFER, error.data());
    set(CURLOPT_HTTPHEADER, lines.get());
    set(CURLOPT_WRITEFUNCTION, &Transfer::TakeBody);
    set(CURLOPT_WRITEDATA, &transfer);
    set(CURLOPT_HEADERFUNCTION, &Transfer::TakeHeader);
    set(CURLOPT_HEADERDATA, &transfer);
    set(CURLOPT_NOPROGRESS, 0L);
    set(CURLOPT_XFERINFOFUNCTION, &Transfer::IsOver);
    if (method == HttpMethod::Head) set(CURLOPT_NOBODY, 1L);
    if (method == HttpMethod::Post) {
        set(CURLOPT_POST, 1L);
        set(CURLOPT_POSTFIELDS, body.c_str());
        set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(body.size()));
    }

    const CURLcode code = curl_easy_perform(request.get());
    HttpReply& reply = transfer.reply;
    long status = 0;
    curl_easy_getinfo(request.get(), CURLINFO_RESPONSE_CODE, &status);
    reply.code = status;
    // curl's own failure goes first: an answer that breaks off after status 200 is a NetworkError,
    // though its code is 200.
    reply.result = code != CURLE_OK ? HttpResult::NetworkError : status >= 400 ? HttpResult::HttpError : HttpResult::Done;
    if (transfer.isTooLong)
        reply.error = "the answer is too long";
    else if (code != CURLE_OK)
        reply.error = error[0] ? error.data() : curl_easy_strerror(code);
    else if (status >= 400)
        reply.error = fmt::format("HTTP status {}", status);
    // `reply` is a reference into `transfer`, so without the move the whole body would be copied.
    return std::move(reply);
}

}  // namespace engine
