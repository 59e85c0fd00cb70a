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

// Test fixture with the whole game. The test decides which live events a login lists.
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
    // Sets the events that the next logins list. Their dates are relative to the first start of the game.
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
    // Starts the game and waits for the main menu, with the live events set up.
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
    // Provides the event bundle "tokens", so that hunts don't have to download it.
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
    // Ends the game without a last save.
    void Kill() {
        m_events.reset();
        m_game.reset();
    }

    static void Collect(int count) {
        auto& token = Package::Load<Object>("track_token")->Get<EventCollectable>();
        while (count-- > 0) EventDispatch::GenerateEvent("EventCollectibleCollected", token);
    }
    // Returns a line for each event, such as "hunt Ongoing 7/20", in the order of the EventManager.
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
    // Lets time pass, both for the device and for the trusted clock.
    void Pass(double seconds) {
        Clock::SetDeviceMilliseconds(Clock::DeviceMilliseconds() + std::int64_t(seconds * 1000));
        TimeValidation::SetTrustedTime(DateTime::UtcNow());
        RunSeconds(1.5);
    }

    std::vector<std::string> m_listed;  // each event as JSON
    std::optional<std::string> m_field; // replaces the list of events in the answer to a login
    EventBundleHold m_tokens;
};
