#pragma once
#include "common/AppModes.h"
#include "common/messages/MessageJson.h"
#include "common/messages/schema/RunEffectMessages.h"
#include "common/messages/schema/StoreEffectMessages.h"
#include "core/json/JSONSerializer.h"
#include "engine/assets/Package.h"
#include "play/PlayedGameTest.h"
#include "progress/liveevents/EventBehaviours.h"
#include "progress/liveevents/EventData.h"
#include "run/collectables/EventCollectable.h"
#include "services/platform/ServiceSettings.h"
#include "services/server/VriskServer.h"
#include "services/server/home/HomeServer.h"
#include "shell/stacks/DialogStack.h"
#include "support/LiveEvents.h"

// The whole game, whose logins list the test's own events.
class LiveEventsTest : public PlayedGameTest {
protected:
    using EventData = ZoltVrisk::Server::EventData;
    static constexpr double hour = 3600, day = 24 * hour;

    static EventPlan Hunt(std::string id = "hunt", int tokens = 20) {
        return {.id = std::move(id),
                .effects = {GameServerAPI::EventEffectTrackCollection{tokens, 100, 200}},
                .bundle = "tokens",
                .endsIn = 7 * day};
    }
    static EventPlan Plain(std::string id) {
        return {.id = std::move(id), .effects = {GameServerAPI::EventEffectStoreItemModifier{"Nothing"}}};
    }

    static DateTime FirstStart() { return *DateTime::FromParts(2027, 1, 4, 9, 0, 0, DateKind::Utc); }
    // For the logins from now on. Their dates count from the first start.
    void List(const std::vector<EventPlan>& plans) {
        m_listed.clear();
        for (const EventPlan& plan : plans)
            m_listed.push_back(JSONSerializer::Encode(MessageJson::EncodeJson(plan.Message(FirstStart())).value()));
    }
    void LogIn() {
        const Ref<VriskServer> server = ProcessManager::GetSystem<VriskServer>();
        const Ref<Running> login = StartRoutine(*server, server->Login());
        EXPECT_TRUE(RunUntil([&] { return !login; }, 20));
        RunSeconds(0.5);
    }
    // Up to the main menu, with the events set up.
    void BootToEvents(bool online = true, std::vector<std::string> arguments = {}) {
        Launch(std::move(arguments));
        Connect(online);
        ReachEvents();
    }
    void ReachEvents() {
        ProvideTokens();
        ASSERT_TRUE(ReachMenu());
        RunSeconds(1);
    }
    // In place of the bundle that a hunt names.
    void ProvideTokens() {
        ASSERT_TRUE(RunUntil([] { return AppModes::IsAvailable(); }, 30));
        EventData& data = Asset::Make<EventData>();
        data.effectTrackCollection = {{{Package::Load<Object>("track_token")}}};
        m_tokens = ZoltVrisk::Server::EventBundle::Provide("tokens", data);
    }
    void Connect(bool online) {
        ServiceSettings::gameServer.Set(std::string(online ? HomeServer::address : ""));
        const std::string address = std::string(HomeServer::address) + "user/login";
        AnswerLocally(address, [this, home = FindLocalAnswer(HomeServer::address)](const LocalRequest& request) {
            HttpResponse response = home(request).value();
            response.body.insert(1, m_field.value_or(fmt::format(R"("Events":[{}],)", fmt::join(m_listed, ","))));
            return response;
        });
    }
    // Without the save of an ordinary end.
    void Kill() {
        m_events.reset();
        m_game.reset();
    }

    static void Collect(int count) {
        auto& token = Package::Load<Object>("track_token")->Get<EventCollectable>();
        while (count-- > 0) EventDispatch::GenerateEvent("EventCollectibleCollected", token);
    }
    // "hunt Ongoing 7/20", for each event in the manager's order.
    static std::vector<std::string> Events() {
        std::vector<std::string> lines;
        for (const auto& event : EventManager::GetEvents()) {
            std::string& line = lines.emplace_back(event->UniqueId() + " ");
            line += event->Initialised() ? NameOf(event->Status()) : "waits";
            for (const auto* goal : EventManager::GetEffectsOfType<IEventEffectProgress>(
                     {.eventUniqueId = event->UniqueId(), .includeInactive = true, .includeCompleted = true}))
                line += " " + goal->ProgressString();
        }
        return lines;
    }
    // For the device and the game alike.
    void Pass(double seconds) {
        Clock::SetDeviceMilliseconds(Clock::DeviceMilliseconds() + std::int64_t(seconds * 1000));
        TimeValidation::SetTrustedTime(DateTime::UtcNow());
        RunSeconds(1.5);
    }

    std::vector<std::string> m_listed;  // as JSON
    std::optional<std::string> m_field; // what a login has in place of the list
    EventBundleHold m_tokens;
};
