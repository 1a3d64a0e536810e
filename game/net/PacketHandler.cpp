#include "game/net/PacketHandler.h"

#include "engine/core/Time.h"
#include "engine/scene/Node.h"
#include "engine/scene/World.h"
#include "game/app/Loading.h"
#include "game/app/MainBase.h"
#include "game/app/Settings.h"
#include "game/app/services/AnalyticsService.h"
#include "game/app/services/DatabaseService.h"
#include "game/app/services/PanelService.h"
#include "game/app/services/PlayerDataService.h"
#include "game/data/LoadSaveDataQuery.h"
#include "game/data/PlayerScreens.h"
#include "game/data/UserData.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/tools/TextTools.h"
#include "game/foundation/tools/TimeTools.h"
#include "game/net/NetworkClient.h"
#include "game/net/packets/AccountActionPacket.h"
#include "game/net/packets/ClientConfigsPacket.h"
#include "game/net/packets/DataFieldsResponsePacket.h"
#include "game/net/packets/InfoValuesPacket.h"
#include "game/net/packets/PingPacket.h"
#include "game/net/packets/PongPacket.h"
#include "game/net/packets/SessionInfoPacket.h"

namespace game {

constexpr float MaintenanceTime = 30;  // seconds
constexpr uint16_t OfficePortUdp = 123;
constexpr int OftenTimeUntilPing = 3000;
constexpr int64_t LastTicks = 2'534'023'008'000'000'000;  // since 1970, in the year 9999

void PacketHandler::OnCreate() {
    if (instance) return Destroy(node);
    instance = this;
    NetworkService::Use(this);
    World::Persist(node);
}

void PacketHandler::OnStart() {
    client = NetworkClient::instance;
    if (!client) return DebugLog::LogError(node, "there is no NetworkClient for the PacketHandler");
    if (client->GeneralAssets_NetworkClientChanges_2 != 2) return MainBase::quit("pull general assets");
    usualTimeUntilPing = client->timeUntilPing;
    testing.delayMillis = client->simulateDelayMillis;
    client->findNewServer = [self = Ref(this)] { return self && self->setNewServer(); };
    client->sendPing = [self = Ref(this)] {
        if (self) self->sendPing(0, nullptr, true);
    };
}

void PacketHandler::OnUpdate() {
    if (!gatewayList) return;
    serverTime_accumulator += Time::UnscaledDelta();
    ApplyTesting();
    LookForServer();
    processConnectionEvents();
    CheckTimeouts();
    generalEvents.Tick();
    socialEvents.Tick(Time::UnscaledDelta());
    processPackets();
    ApplyServerSave();
    ApplyNewClientConfigs();
    ShowUpdateAvailable();
}

// ---------------------------------------------------------------------------------------------------- the connection

// By now the features are known, which may name another server.
void PacketHandler::startConnecting() {
    if (!client) return;
    GatewayFinder::Setup setup{NETWORK_VERSION, client->hostDNS, client->hostGamePort, loadBalancerKey, testGatewayDomain};
    const FeatureOnOff& features = Settings::features();
    const auto assets = Settings::instance ? Settings::instance->generalAssetsSettings : nullptr;
    if (features.lanNetworking && assets && !assets->officeTestServerLanIp.empty()) {
        setup.hostDns = assets->officeTestServerLanIp;
    } else if (features.officeServerTest && assets && !assets->officeTestServerDns.empty()) {
        setup.hostDns = assets->officeTestServerDns;
        setup.alternatePortUdp = OfficePortUdp;
    }
    if (setup.hostDns.empty()) return DebugLog::LogError(node, "networking is on, but nobody has said where the server is");
    if (client->hostDNSUnresolved.empty()) client->hostDNSUnresolved = client->hostDNS.empty() ? setup.hostDns : client->hostDNS;
    gatewayList.emplace(setup);
    gatewayList->startCheckingLoadBalancer();
    gatewayList->startDnsLookup();
}

void PacketHandler::LookForServer() {
    const float passed = Time::UnscaledDelta();
    if (maintenanceTime > 0 && (maintenanceTime -= passed) <= 0) gatewayList->startCheckingLoadBalancer();
    for (const GatewayEvent event : gatewayList->tick(passed)) {
        if (event == GatewayEvent::LoadBalancerDone || event == GatewayEvent::UpdateRequired)
            AddInternetAccessFlags(InternetAccessFlags::UDP);
        isGatewayNear |= event == GatewayEvent::FirstPingReceived;
        isUpdateRequired |= event == GatewayEvent::UpdateRequired;
        if (event == GatewayEvent::AllPingsReceived || event == GatewayEvent::UpdateRequired) gatewayList->logGatewayList();
    }
    if (gatewayList->IsHostFound()) AddInternetAccessFlags(InternetAccessFlags::DNS);
    if (isGatewayNear && !client->onHold) {
        isGatewayNear = false;
        client->startCheckingNetwork();
    }
}

bool PacketHandler::setNewServer() {
    auto gateway = gatewayList->chooseGateway();
    if (!gateway) {
        if (!gatewayList->IsCheckingLoadBalancer()) gatewayList->startCheckingLoadBalancer();
        gateway = gatewayList->chooseGateway();
    }
    if (!gateway) return false;
    client->hostDNSUnresolvedOverride = gateway->host;
    client->setNewServer(gateway->ip4, gateway->port4, gateway->ip6);
    return true;
}

void PacketHandler::RetryAtOnce() {
    if (!gatewayList || client->connected() || !node->IsActive()) return;
    maintenanceTime = 0;
    if (client->isCheckingNetwork()) {
        client->stopCheckingNetwork();
        client->startCheckingNetwork();
    }
    gatewayList->applicationResumed();
}

// Once, when the menu is there to stay (a new player is led through it into his first run), and shows nothing else.
void PacketHandler::ShowUpdateAvailable() {
    if (!isUpdateRequired || isUpdateShown || LoadingBase::_instance || !MainBase::_instance) return;
    if (MainBase::_instance->menuIsLoading || MainBase::_instance->GetGameState() != GameState::MainMenu) return;
    if (PanelService::Get().activePanelCount() > 1 || PanelService::Get().IsLoadingPanels()) return;
    isUpdateShown = true;
    PlayerScreens::Get().ShowUpdateAvailable();
}

void PacketHandler::processConnectionEvents() {
    for (const ConnectionEvent& event : client->inbox->TakeEvents()) {
        switch (event.myType) {
            case ConnectionEventType::Encrypted:
                gatewayList->stopCheckingLoadBalancer();
                reset();
                session.encrypted = true;
                session.ticksStartedConnecting = event.data;
                AddInternetAccessFlags(InternetAccessFlags::TLS);
                generalEvents.sendVersion();
                break;
            case ConnectionEventType::Disconnected:
                printPacketStats();
                reset();
                break;
            case ConnectionEventType::ConnectOkStartHandshake:
                AddInternetAccessFlags(InternetAccessFlags::TCP);
                break;
            case ConnectionEventType::WaitingForMoreData:
                customTimeoutList.Restart(NetworkWaitReason::RequestClientConfigs);
                break;
            default:
                break;
        }
    }
}

void PacketHandler::AddInternetAccessFlags(InternetAccessFlags flag) {
    if (internetAccessFlags.Has(flag)) return;
    internetAccessFlags.Set(flag);
    std::string all;
    for (const auto& [name, value] : NamesOf(flag).Entries())
        if (internetAccessFlags.Has(static_cast<InternetAccessFlags>(value))) all += fmt::format(" {}", name);
    DebugLog::Log("PacketHandler", DebugLevel::DLevel3, "GotInternetAccess{}", all);
}

void PacketHandler::reset() {
    session = {};
    customTimeoutList.Clear();
    generalEvents.reset();
    socialEvents.reset();
    client->inbox->canSendPackets = false;
    client->inbox->TakePackets();
    client->tried_ipv4 = client->tried_ipv6 = 0;
    gatewayList->ForgetTriedGateways();
}

void PacketHandler::CheckTimeouts() {
    const std::vector<NetworkWaitReason> expired = customTimeoutList.Tick(Time::UnscaledDelta());
    for (const NetworkWaitReason reason : expired) {
        DebugLog::Log("PacketHandler", DebugLevel::DNetwork, "no answer from the server: {}", NameOf(reason));
        if (reason == NetworkWaitReason::RequestClientConfigs) client->inbox->countDownloadsLost++;
    }
    if (!expired.empty()) ResetConnection();
}

void PacketHandler::ResetConnection() {
    session.encrypted = false;
    if (!client) return;
    client->inbox->canSendPackets = false;
    client->shutdownSocket();
}

void PacketHandler::Disconnect() {
    maintenanceTime = 0;
    isGatewayNear = false;
    if (client) client->stopCheckingNetwork();
    if (gatewayList) gatewayList->stopCheckingLoadBalancer();
    ResetConnection();
}

void PacketHandler::serverInMaintenanceMode() {
    Disconnect();
    maintenanceTime = MaintenanceTime;
}

void PacketHandler::SetOnHold(bool onHold) {
    if (client) client->onHold = onHold;
}

void PacketHandler::EndForGood() {
    SetOnHold(true);
    Disconnect();
    node->SetActive(false);
}

void PacketHandler::ApplyTesting() {
    client->simulateDelayMillis = testing.delayMillis;
    client->timeUntilPing = testing.pingsOften ? OftenTimeUntilPing : usualTimeUntilPing;
    if (std::exchange(testing.pingsNow, false)) sendPing(0, nullptr, true);
}

// ---------------------------------------------------------------------------------------------------- packets

bool PacketHandler::sendPacket(NetPacket& packet) {
    BinarySerializer writer;
    writer.m_data = &writeBuffer;
    const bool isSent = client && packet.Write(writer) &&
                        client->sendData(std::span(writeBuffer.arr).first(static_cast<size_t>(writeBuffer.count)));
    writeBuffer.Clear();
    if (!isSent) return false;
    PacketStats& stats = session.packetInfos.at(static_cast<size_t>(packet.m_id));
    stats.countSent++;
    stats.bytesSent += packet.m_len;
    return true;
}

void PacketHandler::processPackets() {
    for (const std::unique_ptr<NetPacket>& packet : client->inbox->TakePackets()) {
        if (!session.encrypted) return;  // what comes after the end of a session belongs to none
        PacketStats& stats = session.packetInfos.at(static_cast<size_t>(packet->m_id));
        stats.countReceived++;
        stats.bytesReceived += packet->m_len;
        handlePacket(*packet);
    }
}

void PacketHandler::handlePacket(const NetPacket& packet) {
    switch (packet.m_id) {
        case PacketId::Pong: {
            const auto& pong = static_cast<const PongPacket&>(packet);
            return handlePacket_Pong(pong.ticks, pong.ticksServer);
        }
        case PacketId::Version:
            return generalEvents.handleVersion(static_cast<const SessionInfoPacket&>(packet));
        case PacketId::LoginClient:
            return generalEvents.handleAccountAction(static_cast<const AccountActionPacket&>(packet));
        case PacketId::InfoValue:
            return generalEvents.handleInfoValue(static_cast<const InfoValuesPacket&>(packet));
        case PacketId::SomeLogin:
            return socialEvents.handleSomeLogin(static_cast<const SomeLoginPacket&>(packet));
        case PacketId::ClaimPromoCode:
            return socialEvents.handleClaimPromoCode();
        case PacketId::ResolveSomeId:
            return socialEvents.handleSomeIdResolve(static_cast<const SomeIdResolvePacket&>(packet));
        case PacketId::GDPRRequest:
            return generalEvents.handleDataFieldsResponse(static_cast<const DataFieldsResponsePacket&>(packet));
        case PacketId::SaveDataQuenby:
            return handleSaveData(static_cast<const SaveDataPacket&>(packet));
        case PacketId::ClientConfigs:
            if (session.saveReceived) clientConfigs.handlePacket(static_cast<const ClientConfigsPacket&>(packet));
            return;
        default:
            return;
    }
}

void PacketHandler::printPacketStats() const {
    if (!DebugLog::IsLevelEnabled(DebugLevel::DNetwork)) return;
    std::string lines;
    for (size_t id = 0; id < session.packetInfos.size(); id++) {
        const PacketStats& stats = session.packetInfos[id];
        if (stats.countSent == 0 && stats.countReceived == 0) continue;
        lines += fmt::format("{:<28}{:<12}{:<15}{:<15}{}\n", fmt::format("packetId:{:.17}", NameOf(static_cast<PacketId>(id))),
                             fmt::format("sent:{}", stats.countSent), fmt::format("received:{}", stats.countReceived),
                             "dataOut:" + TextTools::bytesToHumanReadable(stats.bytesSent, 1),
                             "dataIn:" + TextTools::bytesToHumanReadable(stats.bytesReceived, 1));
    }
    DebugLog::Log("PacketHandler", DebugLevel::DNetwork, "Packet statistics\n{}", lines);
}

// ---------------------------------------------------------------------------------------------------- pings and the clock

void PacketHandler::sendPing(int64_t ticks, std::function<void(int64_t ticks)> onAnswer, bool clamp) {
    if (!canSendPackets()) return;
    PingPacket ping;
    ping.ticks = ticks == 0 ? TimeTools::getTicks() : ticks;
    if (clamp) ping.ticks = std::max(ping.ticks, ServerConnection::PacketPingValidTicksMin);
    if (onAnswer) session.pendingPings.push_back({ping.ticks, std::move(onAnswer)});
    sendPacket(ping);
}

void PacketHandler::handlePacket_Pong(int64_t ticks, int64_t ticksServer) {
    SetServerTime(ticksServer);
    std::vector<PendingPing>& pending = session.pendingPings;
    const auto last =
        std::find_if(pending.rbegin(), pending.rend(), [&](const PendingPing& ping) { return ping.ticks == ticks; });
    if (last == pending.rend()) return;
    const auto finished = std::move(last->finished);
    pending.erase(std::next(last).base());
    finished(ticks);
}

void PacketHandler::SetServerTime(int64_t ticksSinceEpoch) {
    if (ticksSinceEpoch < 0 || ticksSinceEpoch > LastTicks) return;
    serverTime_ticksServer = ticksSinceEpoch + TimeTools::TicksEpoch;
    serverTime_accumulator = 0;
}

int64_t PacketHandler::getTicksServer() const {
    if (serverTime_ticksServer == 0) return TimeTools::getTicks();
    return serverTime_ticksServer + static_cast<int64_t>(serverTime_accumulator * 10'000'000);
}

// ---------------------------------------------------------------------------------------------------- saves

void PacketHandler::handleSaveData(const SaveDataPacket& packet) {
    if (session.userId < VALID_USERID) return;
    session.saveReceived = client->inbox->canSendPackets = true;
    gatewayList->numLoops = 0;
    customTimeoutList.Remove(NetworkWaitReason::TryLogin);
    session.unhandledSaveData = packet;
}

void PacketHandler::ApplyServerSave() {
    // The player's own save comes first, or there is nothing to compare with.
    if (!session.unhandledSaveData || !DatabaseService::Get().IsSaveRead()) return;
    const SaveDataPacket save = *std::exchange(session.unhandledSaveData, std::nullopt);
    PlayerDataService& data = PlayerDataService::Get();
    UserData* player = data.GetUserData();
    if (!player) return;
    const bool isApplied = LoadSaveDataQuery::VerifyHash(save.version, save.saveData, save.hash) &&
                           player->ApplyLoadedBlock(save.version, save.timestamp, save.generationCount, save.saveData);
    // What was reached without a connection is sent once: an old save that comes later doesn't ask for it again.
    const bool isFirst = !std::exchange(session.saveCompared, true);
    if (isFirst || isApplied) player->generationCountSent = save.generationCount;
    if (data.sessionOpenOnce) Settings::instance->saveDataLoaded(false, isApplied, false);
    if (isFirst || isApplied) data.SaveAndSend();
}

void PacketHandler::SendSave(const SaveBlock& save) {
    if (!canSendPackets()) return DebugLog::Log("PacketHandler", "cannot send save data!");
    SaveDataPacket packet;
    packet.version = save.version;
    packet.timestamp = save.timestamp;
    packet.generationCount = save.generation;
    packet.saveData = save.data;
    packet.hash.assign(save.hash.begin(), save.hash.end());
    sendPacket(packet);
}

// ---------------------------------------------------------------------------------------------------- configurations

void PacketHandler::ClientConfigsReceived() {
    session.clientConfigsReceived = true;
    const int64_t passed = TimeTools::getTicks() - session.ticksStartedConnecting;
    AnalyticsService::Get().ConnectedToServer(static_cast<int>(passed / 10'000'000), session.registeredNow,
                                              session.configLoadedNow);
}

// Not in the middle of a run.
void PacketHandler::ApplyNewClientConfigs() {
    if (!session.clientConfigsReceived || clientConfigsApplied || !MainBase::_instance) return;
    const GameState state = MainBase::_instance->GetGameState();
    const bool isTimely = state == GameState::DatabaseLoad || state == GameState::Init || state == GameState::MainMenu;
    if (!isTimely && !Settings::features().officeServerTest) return;
    clientConfigsApplied = true;
    ApplyAllClientConfigs();
}

}  // namespace game
