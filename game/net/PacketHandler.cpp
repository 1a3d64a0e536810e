/*
 * Runs the session with the server from the frame update. Gateways found through gatewayList are
 * handed to the NetworkClient, whose inbox returns events and packets; events change the session,
 * and packets go to their handlers. A session begins with the Encrypted event, may send game data
 * once the server's save has arrived, and is wiped by reset. The server's save and configurations
 * are first kept and then applied when the game is ready for them. Outgoing packets collect in
 * writeBuffer until flushData passes them on.
 */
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
#include "game/data/PlayerScreens.h"
#include "game/data/UserData.h"
#include "game/data/storage/LoadSaveDataQuery.h"
#include "game/foundation/DebugLog.h"
#include "game/foundation/tools/TextTools.h"
#include "game/foundation/tools/TimeTools.h"
#include "game/net/NetworkClient.h"
#include "game/net/packets/AccountActionPacket.h"
#include "game/net/packets/BossPassedPacket.h"
#include "game/net/packets/ClientConfigsPacket.h"
#include "game/net/packets/DataFieldsResponsePacket.h"
#include "game/net/packets/InfoValuesPacket.h"
#include "game/net/packets/PingPacket.h"
#include "game/net/packets/PongPacket.h"
#include "game/net/packets/SaveChangesPacket.h"
#include "game/net/packets/SaveDataItemsPacket.h"
#include "game/net/packets/SessionInfoPacket.h"
#include "game/net/packets/StageValuesPacket.h"

namespace game {

namespace {

constexpr float MaintenanceTime = 30;  // seconds
constexpr uint16_t OfficePortUdp = 123;
constexpr int OftenTimeUntilPing = 3000;
constexpr int64_t LastTicks = 2'534'023'008'000'000'000;  // since 1970, in the year 9999

SaveDataPacket PacketWith(const SaveBlock& save) {
    SaveDataPacket packet;
    packet.version = save.version;
    packet.timestamp = save.timestamp;
    packet.generationCount = save.generation;
    packet.saveData = save.data;
    packet.hash.assign(save.hash.begin(), save.hash.end());
    return packet;
}

}  // namespace

void PacketHandler::OnCreate() {
    // A second one leaves before InstallHooks, or the shared handlers would capture an object that
    // is being destroyed.
    if (instance) return Destroy(node);
    instance = this;
    NetworkService::Use(this);
    World::Persist(node);
    InstallHooks();
}

void PacketHandler::OnStart() {
    client = NetworkClient::instance;
    if (!client) return DebugLog::LogError(node, "there is no NetworkClient for the PacketHandler");
    if (client->GeneralAssets_NetworkClientChanges_2 != 2) return MainBase::quit("pull general assets");
    // Kept because ApplyTesting overwrites the client's value in each frame and needs the usual
    // one to return to.
    usualTimeUntilPing = client->timeUntilPing;
    testing.delayMillis = client->simulateDelayMillis;
    // The client may outlive this object, so the callbacks hold a Ref and test it before use.
    client->findNewServer = [self = Ref(this)] { return self && self->setNewServer(); };
    client->sendPing = [self = Ref(this)] {
        if (self) self->sendPing(0, nullptr, true);
    };
}

void PacketHandler::OnUpdate() {
    // startConnecting creates the list only when it has a client, so the steps below use client
    // without a test.
    if (!gatewayList) return;
    serverTime_accumulator += Time::UnscaledDelta();
    ApplyTesting();
    LookForServer();
    // Events come before packets, because processPackets throws away what it takes while the
    // session isn't encrypted.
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
    // The LAN address goes before the office server, and only the latter brings another UDP port.
    // An empty setting leaves the client's own host in place.
    if (features.lanNetworking && assets && !assets->officeTestServerLanIp.empty()) {
        setup.hostDns = assets->officeTestServerLanIp;
    } else if (features.officeServerTest && assets && !assets->officeTestServerDns.empty()) {
        setup.hostDns = assets->officeTestServerDns;
        setup.alternatePortUdp = OfficePortUdp;
    }
    if (setup.hostDns.empty()) return DebugLog::LogError(node, "networking is on, but nobody has said where the server is");
    // The name for the certificate stays the client's usual host even if a test server was chosen
    // above; that one's name serves only when the client has none.
    if (client->hostDNSUnresolved.empty()) client->hostDNSUnresolved = client->hostDNS.empty() ? setup.hostDns : client->hostDNS;
    // Must exist before startCheckingLoadBalancer, which uses it without a test.
    gatewayList.emplace(setup);
    startCheckingLoadBalancer();
    gatewayList->startDnsLookup();
}

void PacketHandler::startCheckingLoadBalancer() {
    server_versionLast = 0;
    gatewayList->startCheckingLoadBalancer();
}

void PacketHandler::LookForServer() {
    const float passed = Time::UnscaledDelta();
    // Zero means that no maintenance is waited for. The time is reduced only while it is positive,
    // so the search starts again once, in the frame in which it runs out.
    if (maintenanceTime > 0 && (maintenanceTime -= passed) <= 0) startCheckingLoadBalancer();
    for (const GatewayEvent event : gatewayList->tick(passed)) {
        if (event == GatewayEvent::LoadBalancerDone || event == GatewayEvent::UpdateRequired)
            AddInternetAccessFlags(InternetAccessFlags::UDP);
        isGatewayNear |= event == GatewayEvent::FirstPingReceived;
        if (event == GatewayEvent::UpdateRequired) {
            isUpdateRequired = true;
            server_versionLast = NETWORK_VERSION + 1;
            client->stopCheckingNetwork();  // or the player would be told again with each attempt
        }
        if (event == GatewayEvent::AllPingsReceived || event == GatewayEvent::UpdateRequired) gatewayList->logGatewayList();
    }
    if (gatewayList->IsHostFound()) AddInternetAccessFlags(InternetAccessFlags::DNS);
    // On hold the flag stays set, so checking begins with the first update after the hold.
    if (isGatewayNear && !client->onHold) {
        isGatewayNear = false;
        client->startCheckingNetwork();
    }
}

// The client calls this through findNewServer when it has no server or has tried all its
// addresses. False lets it go on with the server it had, if there is one.
bool PacketHandler::setNewServer() {
    auto gateway = gatewayList->chooseGateway();
    if (!gateway) {
        if (!gatewayList->IsCheckingLoadBalancer()) startCheckingLoadBalancer();
        // Asked again, in case the restarted search offers a gateway at once.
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
        // startCheckingNetwork does nothing while checking is on, so it is stopped first. That
        // also forgets the server, and the new round therefore asks setNewServer for a gateway.
        client->stopCheckingNetwork();
        client->startCheckingNetwork();
    }
    server_versionLast = 0;
    gatewayList->applicationResumed();
}

int PacketHandler::connectingToServerProgress() const {
    // The furthest stage is tested first, since the flags of earlier stages stay set during a
    // session. Before encryption and handshake the gateway search gives its own progress, and 1
    // stands for no search yet.
    if (session.clientConfigsReceived) return 10;
    if (session.clientConfigsRequested) return 9;
    if (session.saveReceived) return 8;
    if (session.firstPacketReceived) return 7;
    if (session.encrypted) return 6;  // the login has begun
    if (session.handshakeStarted) return 5;
    return gatewayList ? gatewayList->Progress() : 1;
}

// Once for each time that it was found out, when the menu is there to stay (a new player is led through it into his first run),
// and shows nothing else.
void PacketHandler::ShowUpdateAvailable() {
    if (!isUpdateRequired || LoadingBase::_instance || !MainBase::_instance) return;
    if (MainBase::_instance->menuIsLoading || MainBase::_instance->GetGameState() != GameState::MainMenu) return;
    if (PanelService::Get().activePanelCount() > 1 || PanelService::Get().IsLoadingPanels()) return;
    // Cleared only after the tests above have passed, so the message waits until it can be shown.
    isUpdateRequired = false;
    PlayerScreens::Get().ShowUpdateAvailable();
}

void PacketHandler::processConnectionEvents() {
    for (const ConnectionEvent& event : client->inbox->TakeEvents()) {
        switch (event.myType) {
            case ConnectionEventType::Encrypted:
                gatewayList->stopCheckingLoadBalancer();
                // reset replaces the whole session, so it must come before the fields set below.
                // It also empties writeBuffer, so sendVersion has to follow it.
                reset();
                session.encrypted = true;
                session.ticksStartedConnecting = event.data;
                lastConnectedServerIp = client->getConnectedServerIp();
                AddInternetAccessFlags(InternetAccessFlags::TLS);
                generalEvents.sendVersion();
                break;
            case ConnectionEventType::Disconnected:
                // Has to come before reset, which discards waiting packets and clears the
                // encrypted flag. After ResetConnection that flag is already false, and the
                // packets are dropped here instead.
                processPackets();  // the server may have said why
                printPacketStats();
                reset();
                break;
            case ConnectionEventType::ConnectOkStartHandshake:
                session.handshakeStarted = true;
                AddInternetAccessFlags(InternetAccessFlags::TCP);
                break;
            case ConnectionEventType::Ping:
                session.pingTotalCount++;
                // From ticks to milliseconds: 250,000 ticks add 25. A negative time counts as 0
                // but still raises the number of pings.
                session.pingTotalMillis += std::max<int64_t>(event.data, 0) / 10'000;
                AddInternetAccessFlags(InternetAccessFlags::TCP);
                break;
            case ConnectionEventType::WaitingForMoreData:
                session.clientConfigsWaitingForData = static_cast<int>(event.data);
                // The wait starts anew with each such event, so a slow download that still moves
                // doesn't expire.
                customTimeoutList.Restart(NetworkWaitReason::RequestClientConfigs);
                break;
            default:
                break;
        }
    }
}

// sendPacket doesn't ask this itself. Pings and the sendPacket_ methods below do, so they wait
// until the server's save has arrived.
bool PacketHandler::canSendPackets() const {
    return session.encrypted && session.saveReceived && client && client->connected();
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
    // Waiting pings and a save not yet applied go with the old session; the callbacks of those
    // pings aren't called.
    session = {};
    customTimeoutList.Clear();
    generalEvents.reset();
    socialEvents.reset();
    client->inbox->canSendPackets = false;
    // The result is dropped on purpose: taking the packets empties the inbox, so none reaches the
    // next session.
    client->inbox->TakePackets();
    // Bytes not yet flushed belong to the old connection and mustn't open the next one.
    writeBuffer.Clear();
    client->tried_ipv4 = client->tried_ipv6 = 0;
    gatewayList->ForgetTriedGateways();
}

void PacketHandler::CheckTimeouts() {
    const std::vector<NetworkWaitReason> expired = customTimeoutList.Tick(Time::UnscaledDelta());
    for (const NetworkWaitReason reason : expired) {
        DebugLog::Log("PacketHandler", DebugLevel::DNetwork, "no answer from the server: {}", NameOf(reason));
        if (reason == NetworkWaitReason::RequestClientConfigs) client->inbox->countDownloadsLost++;
    }
    // One reset is enough, however many waits ran out in the same frame.
    if (!expired.empty()) ResetConnection();
}

void PacketHandler::ResetConnection() {
    // Takes effect at once, so a loop in processPackets that led here stops before its next
    // packet. The other fields stay until the Disconnected event of the live connection brings
    // reset.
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
    // Set after Disconnect, which puts it to 0. LookForServer counts it down and then searches
    // again.
    maintenanceTime = MaintenanceTime;
}

void PacketHandler::SetOnHold(bool onHold) {
    if (client) client->onHold = onHold;
}

void PacketHandler::EndForGood() {
    SetOnHold(true);
    Disconnect();
    // RetryAtOnce tests whether the node is active, so it can't start the search again after this.
    node->SetActive(false);
}

void PacketHandler::ApplyTesting() {
    // Written in each frame, so a value set directly on the client lasts only until the next
    // update.
    client->simulateDelayMillis = testing.delayMillis;
    client->timeUntilPing = testing.pingsOften ? OftenTimeUntilPing : usualTimeUntilPing;
    // The request is used up even if sendPing refuses because the session isn't ready.
    if (std::exchange(testing.pingsNow, false)) sendPing(0, nullptr, true);
}

// ---------------------------------------------------------------------------------------------------- packets

void PacketHandler::InstallHooks() {
    InfoOf(PacketId::Version).handlerAfter = [this](const NetPacket&) { session.firstPacketReceived = true; };
    InfoOf(PacketId::ResolveSomeId).handlerAfter = [this](const NetPacket&) { socialEvents.handleSomeIdResolved(); };
    // A handlerBefore takes the place of handlePacket, so this packet doesn't reach the switch
    // there. A handlerAfter runs in addition to either.
    InfoOf(PacketId::SaveDataQuenby).handlerBefore = [this](const NetPacket& packet) {
        handleSaveData(static_cast<const SaveDataPacket&>(packet));
    };
}

// Appends the frame to writeBuffer. Without flush, true means only that it waits there; a later
// flush sends all waiting frames together, in order. A packet that can't be written leaves the
// buffer as it was and isn't counted.
bool PacketHandler::sendPacket(NetPacket& packet, bool flush) {
    BinarySerializer writer;
    writer.m_data = &writeBuffer;
    if (!packet.Write(writer)) return false;
    PacketStats& info = InfoOf(packet.m_id);
    info.countSent++;
    info.bytesSent += packet.m_len;
    return !flush || flushData();
}

bool PacketHandler::flushData() {
    const bool isSent = client && client->sendData(std::span(writeBuffer.arr).first(static_cast<size_t>(writeBuffer.count)));
    // Emptied whether or not the sending worked: frames that found no connection are lost, and the
    // caller learns it from the result.
    writeBuffer.Clear();
    return isSent;
}

void PacketHandler::processPackets() {
    for (const std::unique_ptr<NetPacket>& packet : client->inbox->TakePackets()) {
        // A handler may have ended the session during this loop. The packets were already taken
        // from the inbox, so returning drops the rest.
        if (!session.encrypted) return;  // what comes after the end of a session belongs to none
        PacketStats& info = InfoOf(packet->m_id);
        // Such packets are neither counted nor handled.
        if (info.disableReceive) continue;
        info.countReceived++;
        info.bytesReceived += packet->m_len;
        info.handlerBefore ? info.handlerBefore(*packet) : handlePacket(*packet);
        if (info.handlerAfter) info.handlerAfter(*packet);
    }
}

// The casts rely on each id arriving with its own packet class; nothing tests it here.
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
        case PacketId::ClientConfigs:
            // Configurations that come before the save are dropped.
            if (session.saveReceived) clientConfigs.handlePacket(static_cast<const ClientConfigsPacket&>(packet));
            return;
        default:
            return;
    }
}

void PacketHandler::printPacketStats() {
    if (!DebugLog::IsLevelEnabled(DebugLevel::DNetwork)) return;
    std::string lines;
    for (size_t id = 0; id < packetInfos.size(); id++) {
        PacketStats& info = packetInfos[id];
        if (info.countSent == 0 && info.countReceived == 0) continue;
        // The name is cut to 17 characters; with the 9 of "packetId:" that makes 26, which fits
        // the column of 28.
        lines += fmt::format("{:<28}{:<12}{:<15}{:<15}{}\n", fmt::format("packetId:{:.17}", NameOf(static_cast<PacketId>(id))),
                             fmt::format("sent:{}", info.countSent), fmt::format("received:{}", info.countReceived),
                             "dataOut:" + TextTools::bytesToHumanReadable(info.bytesSent, 1),
                             "dataIn:" + TextTools::bytesToHumanReadable(info.bytesReceived, 1));
        // Each report begins from zero. When the level is off, the method returns earlier and the
        // counts go on growing.
        info.countSent = info.countReceived = 0;
        info.bytesSent = info.bytesReceived = 0;
    }
    DebugLog::Log("PacketHandler", DebugLevel::DNetwork, "Packet statistics\n{}", lines);
}

// ---------------------------------------------------------------------------------------------------- pings and the clock

bool PacketHandler::sendPing(int64_t ticks, std::function<void(int64_t ticks)> onAnswer, bool clamp) {
    if (!canSendPackets() || InfoOf(PacketId::Ping).disableReceive) return false;
    PingPacket ping;
    // Zero stands for the present time.
    ping.ticks = ticks == 0 ? TimeTools::getTicks() : ticks;
    if (clamp) ping.ticks = std::max(ping.ticks, ServerConnection::PacketPingValidTicksMin);
    // Stored after the clamp, since the answer is matched by the ticks that were really sent.
    if (onAnswer) session.pendingPings.push_back({ping.ticks, std::move(onAnswer)});
    sendPacket(ping);
    return true;
}

void PacketHandler::handlePacket_Pong(int64_t ticks, int64_t ticksServer) {
    // Each Pong sets the clock, also one whose ping left no callback.
    SetServerTime(ticksServer);
    std::vector<PendingPing>& pending = session.pendingPings;
    // From the back, so of two pings with equal ticks the later one is answered first.
    const auto last =
        std::find_if(pending.rbegin(), pending.rend(), [&](const PendingPing& ping) { return ping.ticks == ticks; });
    if (last == pending.rend()) return;
    // Moved out and erased before the call, because the callback may send a ping and so change the
    // list.
    const auto finished = std::move(last->finished);
    // The base of a reverse iterator lies one behind its element. For the element at index 1,
    // last.base() is at 2 and next(last).base() at 1, which is the one to erase.
    pending.erase(std::next(last).base());
    finished(ticks);
}

void PacketHandler::LoggedIn() {
    gatewayList->numLoops = 0;
    AddInternetAccessFlags(InternetAccessFlags::Login);
}

void PacketHandler::SetServerTime(int64_t ticksSinceEpoch) {
    // A time out of range is ignored, and the clock keeps what it had.
    if (ticksSinceEpoch < 0 || ticksSinceEpoch > LastTicks) return;
    // The server counts from 1970. Adding TicksEpoch gives the same scale as getTicks, so the two
    // can stand in for each other.
    serverTime_ticksServer = ticksSinceEpoch + TimeTools::TicksEpoch;
    serverTime_accumulator = 0;
}

int64_t PacketHandler::getTicksServer() const {
    // Zero means that no server time has come yet, and the device's clock is used. reset leaves
    // the server time alone, so it runs on after a disconnect.
    if (serverTime_ticksServer == 0) return TimeTools::getTicks();
    // A second has 10,000,000 ticks: 1.5 seconds since the last answer add 15,000,000.
    return serverTime_ticksServer + static_cast<int64_t>(serverTime_accumulator * 10'000'000);
}

int PacketHandler::GetServerTimeInIntFormatMinusEpoch() const {
    return static_cast<int>((getTicksServer() - TimeTools::TicksEpoch) / 10'000'000);
}

float PacketHandler::elapsedSinceServerTicks(int64_t ticks) const {
    // Subtracted as whole numbers first, since a float can't tell apart such large values that lie
    // close together. Times still to come give a negative result.
    return static_cast<float>(static_cast<double>(getTicksServer() - ticks) / 10'000'000);
}

// ---------------------------------------------------------------------------------------------------- saves

void PacketHandler::handleSaveData(const SaveDataPacket& packet) {
    // A save that comes before a valid login is ignored, and the session stays closed for sending.
    if (session.userId < VALID_USERID) return;
    session.saveReceived = client->inbox->canSendPackets = true;
    session.ticksSaveDataReceived = TimeTools::getTicks();
    customTimeoutList.Remove(NetworkWaitReason::TryLogin);
    // Only copied here, as the packet goes away with its list. If another save arrives before
    // ApplyServerSave runs, it replaces this one.
    session.unhandledSaveData = packet;
}

void PacketHandler::ApplyServerSave() {
    // The player's own save comes first, or there is nothing to compare with.
    if (!session.unhandledSaveData || !DatabaseService::Get().IsSaveRead()) return;
    // Taken out before use, so each save is handled once, and is dropped if there is no player.
    const SaveDataPacket save = *std::exchange(session.unhandledSaveData, std::nullopt);
    PlayerDataService& data = PlayerDataService::Get();
    UserData* player = data.GetUserData();
    if (!player) return;
    // The hash is checked first; a block that fails it doesn't reach the player's data.
    const bool isApplied = LoadSaveDataQuery::VerifyHash(save.version, save.saveData, save.hash) &&
                           player->ApplyLoadedBlock(save.version, save.timestamp, save.generationCount, save.saveData);
    // What was reached without a connection is sent once: an old save that comes later doesn't ask for it again.
    const bool isFirst = !std::exchange(session.saveCompared, true);
    // The first save of a session leads to sending even if it was rejected. A later one does so
    // only if it was applied.
    if (isFirst || isApplied) player->generationCountSent = save.generationCount;
    if (data.sessionOpenOnce) Settings::instance->saveDataLoaded(false, isApplied, false);
    if (isFirst || isApplied) data.SaveAndSend();
}

void PacketHandler::SendSave(const SaveBlock& save) {
    SaveDataPacket packet = PacketWith(save);
    sendPacket_SaveData(packet, true);
}

SaveDataPacket PacketHandler::MakeSaveDataPacket(const UserData& player) {
    SaveBlock save{.version = UserData::BlockVersion,
                   .timestamp = TimeTools::getSecondsSinceEpoch(),
                   .generation = player.generationCount,
                   .data = player.Serialize()};
    // Computed last, as it covers the finished data together with the version.
    save.hash = SaveBlock::ComputeHash(save.data, save.version);
    return PacketWith(save);
}

bool PacketHandler::sendPacket_SaveData(SaveDataPacket& save, bool flush) {
    // Unlike the methods below, this one also logs the refusal.
    if (!canSendPackets()) DebugLog::Log("PacketHandler", "cannot send save data!");
    return canSendPackets() && sendPacket(save, flush);
}

bool PacketHandler::sendPacket_SaveChanges(SaveChangesPacket& changes, bool flush) {
    return canSendPackets() && sendPacket(changes, flush);
}

bool PacketHandler::sendPacket_SaveDataItems(SaveDataItemsPacket& items, bool flush) {
    return canSendPackets() && sendPacket(items, flush);
}

bool PacketHandler::sendPacket_BossPassed(BossPassedPacket& stage, bool flush) {
    return canSendPackets() && sendPacket(stage, flush);
}

bool PacketHandler::sendPacket_GetBossDifficulty(StageValuesPacket& stage, bool flush) {
    return canSendPackets() && sendPacket(stage, flush);
}

// ---------------------------------------------------------------------------------------------------- configurations

void PacketHandler::ClientConfigsReceived() {
    session.clientConfigsReceived = true;
    // Whole seconds, rounded down: 37,000,000 ticks are 3.
    const int64_t passed = TimeTools::getTicks() - session.ticksStartedConnecting;
    AnalyticsService::Get().ConnectedToServer(static_cast<int>(passed / 10'000'000), session.registeredNow,
                                              session.configLoadedNow);
}

// Not in the middle of a run.
void PacketHandler::ApplyNewClientConfigs() {
    // clientConfigsApplied isn't part of the session, so reset doesn't clear it and a reconnect
    // alone doesn't apply them again.
    if (!session.clientConfigsReceived || clientConfigsApplied || !MainBase::_instance) return;
    const GameState state = MainBase::_instance->GetGameState();
    const bool isTimely = state == GameState::DatabaseLoad || state == GameState::Init || state == GameState::MainMenu;
    // With officeServerTest on, they are applied in any state of the game.
    if (!isTimely && !Settings::features().officeServerTest) return;
    clientConfigsApplied = true;
    ApplyAllClientConfigs();
}

}  // namespace game
