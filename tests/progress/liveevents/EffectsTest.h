#pragma once
#include "common/bundles/AssetManager.h"
#include "common/messages/schema/MenuEffectMessages.h"
#include "common/messages/schema/RunEffectMessages.h"
#include "core/systems/SystemRef.h"
#include "menus/mainmenu/FrontEndTest.h"
#include "menus/triggers/MenuTriggers.h"
#include "progress/liveevents/EventData.h"
#include "run/collectables/EventCollectable.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "services/server/VriskServer.h"
#include "shell/stacks/DialogRoot.h"
#include "support/LiveEvents.h"

namespace Messages = GameServerAPI;

// Test fixture in the main menu, with a bundle that has assets for every kind of effect.
class EffectsTest : public FrontEndTest {
protected:
    using enum EventStatus;
    static constexpr double hour = 3600, day = 24 * hour;

    void SetUp() override {
        FrontEndTest::SetUp();
        // Stay offline: a login would set the clock back, and end all events that the built-in server does not list.
        SystemRef<VriskServer>()->Disconnect();
        m_bundle = std::make_unique<ZoltVrisk::Server::EventData>();
        m_bundle->effectTrackCollection = {{Template("track_token")}};
        m_bundle->effectTakeoverDialog = {Template("event_sheet_link")};
        m_bundle->effectTrackCards = {Template("event_sheet")};
        m_bundle->effectDailyCollectible = {.rewardFlowPrefab = Template("daily_reward_flow")};
        for (const char* name : {"shell", "pearl"})
            m_bundle->effectDailyCollectible->trackCollectibleObjects.push_back(
                {.identifier = name, .collectibleItem = Template("daily_collectible")});
    }
    void TearDown() override {
        m_bundle.reset();
        FrontEndTest::TearDown();
    }

    static Ref<Object> Template(std::string_view name) { return AssetManager::Instance()->LoadObject<Object>(name); }
    Ref<Event> Begin(const EventPlan& plan) { return StartEvent(plan, m_bundle.get()); }
    // Restores an event from its saved text, as the next start of the game would. `plan` is what the server lists then.
    Ref<Event> Restore(EventPlan plan) {
        Event& old = *EventManager::GetEvent(plan.id);
        const std::string saved = old.SerialiseEvent();
        const EventBundleHold bundle = old.GetAllEffects().front()->BundleHold();
        plan.bundle = old.AssetBundleIdentifier();
        EventManager::Instance()->DestroyEvent(old);
        auto event = std::make_unique<Event>();
        EXPECT_TRUE(event->Initialise(saved, "", plan.Checked()));
        Event& restored = EventManager::Instance()->AddEvent(std::move(event));
        restored.Update();
        return restored;
    }
    template <class Kind> static Kind& EffectOf(Ref<Event> event) {
        return *Ref<Kind>(EventManager::GetEffectOfType<Kind>({event->UniqueId(), true, true}));
    }

    // Moves the trusted clock, and waits for the two updates in which the events react.
    void Pass(double seconds) {
        TimeValidation::SetTrustedTime(TimeValidation::GetCurrentTimeUtc().AddSeconds(seconds));
        RunSeconds(0.25);
    }
    // Closes dialogs with the back key until none is left. Returns the name of each, with the named parts that it
    // shows.
    std::vector<std::string> CloseDialogs() {
        std::vector<std::string> shown;
        for (RunSeconds(0.4); DialogStack::IsDialogShown() && shown.size() < 5; RunSeconds(0.7)) {
            std::string& line = shown.emplace_back(DialogStack::GetDialogShown());
            for (const char* stage : {"ComingSoon", "Started", "Running", "InProgress", "Completed", "Failed"})
                if (const auto part = Find(DialogStack::CurrentDialog()->GetObject(), stage); part && part->Active())
                    line += fmt::format(": {}", stage);
            Back();
        }
        return shown;
    }
    static void CollectTokens(int count) {
        EventCollectable& token = Object::Make("Token").Add<EventCollectable>();
        for (int i = 0; i < count; ++i) EventDispatch::GenerateEvent("EventCollectibleCollected", token);
        token.GetObject().Destroy();
    }

    [[nodiscard]] bool StartUnharmed() {
        if (!PressPlay()) return false;
        Zolt::Tracker()->SetInvulnerable(true);
        return true;
    }
    [[nodiscard]] bool GoHome() {
        MenuTriggers::Instance()->Trigger_QuitMidGame();
        return ReachMenu();
    }

    std::unique_ptr<ZoltVrisk::Server::EventData> m_bundle;
};
