/*
 * Holds the longer default answers of a channel: device facts from Application and Window,
 * refusals that call their callbacks at once, web requests, and the list of shipped Android files.
 * Requests go through one OrbHttpClient, which is made on first use, kept across scenes and
 * destroyed together with the channel. GetArea chains several of these methods: it asks IsSeaApp,
 * then GetIp, then sends the address to a server by HttpGet. A failure in any of these steps ends
 * in the caller's fail callback.
 */
#include "game/sdk/BaseSdk.h"

#include <algorithm>
#include <ranges>

#include "engine/core/Text.h"
#include "engine/platform/Application.h"
#include "engine/platform/InternetAddress.h"
#include "engine/scene/World.h"
#include "game/sdk/AndroidTalmekPlayerInstance.h"
#include "game/sdk/FacadeService.h"
#include "game/sdk/OrbJson.h"
#include "game/sdk/ToastGUI.h"
#include "game/sdk/config/SdkServers.h"
#include "game/sdk/http/HttpApi.h"
#include "game/sdk/http/OrbHttpClient.h"

namespace game {

namespace {

// What follows the path may tell who the player is, and so may the values of headers.
void LogRequest(const char* method, const std::string& url, const std::string& data, const HttpHeaders& header) {
    if (!SdkLog::LOG_MODE) return;
    // Without a '?' find gives npos, and substr then keeps the whole url. Of the headers only the
    // names are written.
    SdkLog::Log("[BaseSdk] {} url:{} data:{} header:{}", method, url.substr(0, url.find('?')), SdkLog::WithoutSecrets(data),
                fmt::join(std::views::keys(header), ","));
}

}  // namespace

BaseSdk::~BaseSdk() {
    // The client's node was made to outlive scenes, so it has to be ended here, or it would stay
    // behind after the channel.
    if (_httpClient) DestroyNow(_httpClient->node);
}

// Nothing is shown, yet both callbacks run, onShow before onClose, so a caller who waits for the
// end of the advertisement can go on.
void BaseSdk::ShowInterstitial(const std::string& sceneName, SdkAction onShow, SdkAction onClose) {
    Refuse("ShowInterstitial", onShow, sceneName);
    if (onClose) onClose();
}

void BaseSdk::Exit() {
    Note("Exit", "退出");
    Application::Quit();
}

// ---------------------------------------------------------------------------------------------------- the device

DeviceType BaseSdk::GetDeviceType() {
    const PlatformKind platform = Application::Platform();
    const DeviceType type = platform == PlatformKind::Android  ? DeviceType::Android
                            : platform == PlatformKind::IPhone ? DeviceType::Ios
                                                               : DeviceType::UnKnown;
    return Answer("GetDeviceType", type);
}

NetworkType BaseSdk::GetNetworkType() {
    // Without a network the answer is NO and nothing is logged; with one its kind stays UnKnown.
    return Application::HasNetwork() ? Answer("GetNetworkType", NetworkType::UnKnown) : NetworkType::NO;
}

// The id itself belongs in no log.
std::string BaseSdk::GetSDKUserID() {
    Note("GetSDKUserID", "未实现！");
    return Application::DeviceId();
}

std::string BaseSdk::GetSdkUID() {
    Note("GetSdkUID", "未实现！");
    return Application::DeviceId();
}

std::string BaseSdk::GetDeviceUniqueID() {
    Note("GetDeviceUniqueID", "未实现！");
    return Application::DeviceId();
}

DeviceInfo BaseSdk::GetDeviceInfo() {
    Note("GetDeviceInfo", "未实现！");
    return {Application::DeviceId()};
}

Vector2 BaseSdk::GetMiniGameScreenSize() {
    const Vector2 size = Window::Size();
    Note("GetMiniGameScreenSize", "未实现！返回", size.x, size.y);
    return size;
}

Window::Area BaseSdk::GetSafeArea() {
    const Window::Area area = Window::SafeArea();
    Note("GetSafeArea", "未实现！返回", area.position.x, area.position.y, area.size.x, area.size.y);
    return area;
}

// ---------------------------------------------------------------------------------------------------- friends

void BaseSdk::Share(const JsonMap& dictionary, SdkAction, std::function<void(int, const std::string&)> fail) {
    // The success callback is never called here; fail gets the code -1 and a text.
    Note("Share", "不支持！", dictionary);
    if (fail) fail(-1, "不支持分享");
}

std::shared_ptr<IWeChatClubBtn> BaseSdk::CreateWeChatClubButton(int left, int top, int width, int height,
                                                                const std::string& imageUrl) {
    Note("CreateWeChatClubButton", "空实现！", left, top, width, height, imageUrl);
    // A real object, so that the caller may use the button without checking for null.
    return std::make_shared<SimpleWeChatClubBtn>();
}

void BaseSdk::SetImRankData(const ImRankData& imRankData, SdkAnswer action) {
    Skip("SetImRankData", imRankData.dataType, imRankData.value);
    if (action) action(false, "SetImRankData 空实现!");
}

void BaseSdk::ShowImRankList(const ImRankListInfo& imRankListInfo, SdkAnswer action) {
    Skip("ShowImRankList", imRankListInfo.rankType, imRankListInfo.rankTitle);
    if (action) action(false, "ShowImRankList 空实现!");
}

void BaseSdk::NavigateToVideoView(const std::string& videoId, SdkAction, SdkAction fail, SdkAction complete) {
    // First fail, then complete: complete runs whatever the outcome was.
    Refuse("NavigateToVideoView", fail, videoId);
    if (complete) complete();
}

std::vector<CrossInfo> BaseSdk::GetCrossList(const std::string& type, int count) {
    Skip("GetCrossList", type, count);
    return {};
}

int BaseSdk::ShowToast(const std::string& text, bool blocksRaycasts, float duration) {
    Note("ShowToast", "", text, blocksRaycasts, duration);
    return ToastGUI::Instance()->ShowToast(text, duration);
}

// ---------------------------------------------------------------------------------------------------- the web

OrbHttpClient* BaseSdk::OrbHttpClient() {
    if (!_httpClient) {
        // The prefix game:: is needed, because inside the class the plain name means this method
        // and not the type.
        _httpClient = game::OrbHttpClient::CreateInstance();
        World::Persist(_httpClient->node);
    }
    return _httpClient.Get();
}

void BaseSdk::HttpPost(const std::string& url, const std::string& data, HttpPostSuccess success, SdkFailure fail,
                       const HttpHeaders& header, int timeOut) {
    // Logged before the callbacks are moved on to the client.
    LogRequest("HttpPost", url, data, header);
    OrbHttpClient()->Post(url, data, std::move(success), std::move(fail), header, timeOut);
}

void BaseSdk::HttpGet(const std::string& url, HttpGetSuccess success, SdkFailure fail, const HttpHeaders& header, int timeOut) {
    LogRequest("HttpGet", url, "", header);
    OrbHttpClient()->Get(url, std::move(success), std::move(fail), header, timeOut);
}

bool BaseSdk::IsSeaApp() {
    const bool flag = FacadeService::Get().IsSeaApp();
    SdkLog::Log("[BaseSdk] IsSeaApp flag = {}", flag ? "True" : "False");
    return flag;
}

void BaseSdk::GetNTP(std::function<void(int64_t)> success, SdkFailure fail) {
    SdkLog::Log("[BaseSdk] GetNTP");
    HttpApi::GetNTP(std::move(success), std::move(fail));
}

void BaseSdk::GetIp(SdkResult<std::string> success, SdkFailure fail) {
    SdkLog::Log("[BaseSdk] GetIp");
    auto pass = [success = std::move(success)](const std::string& ip) {
        if (success) success(ip.empty() ? "127.0.0.1" : ip);
    };
    HttpApi::GetIp(pass, std::move(fail));
}

void BaseSdk::GetArea(SdkResult<AreaData> success, SdkFailure fail) {
    SdkLog::Log("[BaseSdk] GetArea");
    if (IsSeaApp()) {
        // Success comes here before GetArea returns, while the other way has to wait for answers.
        if (success) success({.country = "海外", .ip = "127.0.0.1", .code = 200, .desc = "success"});
        return;
    }
    // Copies the callback, since this lambda is itself copied into read and locate and handed to
    // GetIp as well.
    auto refuse = [fail](const std::string& error) {
        if (fail) fail(error);
    };
    auto read = [success, refuse](const HttpGetSuccessResult& reply) {
        AreaData area;
        // The try covers the reading alone, so an exception out of the caller's success callback
        // isn't taken for a bad answer.
        try {
            area = OrbJson::FromJson<AreaData>(reply.Data);
        } catch (const JsonError&) {
            return refuse("the answer about the player's area can't be read");
        }
        if (success) success(area);
    };
    // Captures this for HttpGet, so the channel must still exist when the address arrives.
    auto locate = [this, read, refuse](const std::string& ip) {
        const std::string& host = SdkServers::Instance().areas;
        if (host.empty()) return refuse("there is no server that knows the player's area");
        // Only text that parses as an address goes into the url, and there it is encoded as well.
        if (ParseAddress(ip).empty()) return refuse("the player's address is none");
        HttpGet("https://" + host + "/json?ip=" + HttpRequest::Encode(ip), read, refuse, {}, 60);
    };
    GetIp(locate, refuse);
}

// ---------------------------------------------------------------------------------------------------- shipped files

SdkTexts BaseSdk::GetAndroidAssetsFiles(const std::string& dir) {
    Note("GetAndroidAssetsFiles", "", dir);
    if (Application::Platform() != PlatformKind::Android) return {};
    // The bridge hands a list over as lines.
    const NativeObject activity = AndroidTalmekPlayerInstance().AndroidJavaObject;
    const std::string names =
        activity.StaticField("getApplicationContext()").StaticField("getAssets()").Call<std::string>("list", dir);
    SdkTexts files;
    // Empty lines are dropped: "a\n\nb" gives "a" and "b". The names are copied, because the views
    // point into a local string.
    for (const std::string_view name : Split(names, '\n'))
        if (!name.empty()) files.emplace_back(name);
    return files;
}

SdkTexts BaseSdk::GetAAAndroidBundleFiles() {
    SdkTexts bundles;
    for (const std::string& path : GetAndroidAssetsFiles("aa/Android")) {
        // Keeps what follows the last '/'. Without one, rfind gives npos, which plus 1 wraps to 0,
        // so the whole name stays.
        const std::string name = path.substr(path.rfind('/') + 1);
        // A name found twice is listed once, at its first place.
        if (name.ends_with(".bundle") && std::ranges::find(bundles, name) == bundles.end()) bundles.push_back(name);
    }
    Note("GetAAAndroidBundleFiles", "", bundles);
    return bundles;
}

void BaseSdk::RequestAssetDelivery(const std::string& packName,
                                   std::function<void(const std::string&, const std::string&)> action) {
    Skip("RequestAssetDelivery", packName);
    // Two empty texts tell the caller at once that there is nothing to wait for.
    if (action) action("", "");
}

}  // namespace game
