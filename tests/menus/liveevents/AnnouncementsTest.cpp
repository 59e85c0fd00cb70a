#include "core/platform/QVCore.h"
#include "engine/device/Device.h"
#include "menus/liveevents/Dialog_CharacterEventSwitchWait.h"
#include "menus/liveevents/Dialog_TakeoverEvent.h"
#include "progress/liveevents/EffectsTest.h"
#include "progress/liveevents/EventBehaviours.h"
#include "progress/store/StoreContent.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

const Messages::EventEffectClassicAnnouncement classic{"FAIR", 24};
const Messages::EventEffectTakeoverDialog takeover{"fair", "FAIR", 24, "https://example.com/fair"};
const Messages::EventEffectTrackCards cards{.uniqueId = "fair",
                                            .enableEventDialogs = true,
                                            .localisationIdentifier = "FAIR",
                                            .comingSoonNotificationHours = 24};
const Messages::EventEffectTrackCollection twoTokens{.numToCollect = 2};

using AnnouncementsTest = EffectsTest;

TEST_F(AnnouncementsTest, EachStageIsToldOnceWhateverLoginsAndRestartsComeBetween) {
    using Lines = std::vector<std::string>;
    const struct {
        AnyMessage announcement;
        Lines coming, start, end;
    } cases[] = {
        {classic,
         {"Takeover Event Dialog: ComingSoon"},
         {"Takeover Event Dialog: Running"},
         {"Takeover Event Dialog: Completed"}},
        {takeover,
         {"Server Takeover Event: ComingSoon"},
         {"Server Takeover Event: Started"},
         {"Server Takeover Event: Completed"}},
        {cards, {"Server Event Dialog: ComingSoon"}, {"Server Event Dialog: InProgress"}, {}},
    };
    for (const auto& [announcement, coming, start, end] : cases) {
        EventPlan plan{"fair", {announcement}, {}, 30 * hour, 50 * hour};
        Ref<Event> event = Begin(plan);
        const auto pass = [&](double seconds) {
            Pass(seconds);
            RunSeconds(1);
            plan.startsIn -= seconds;
            *plan.endsIn -= seconds;
            const Lines shown = CloseDialogs();
            if (!event) return shown;
            Begin(plan);
            event = Restore(plan);
            EXPECT_THAT(CloseDialogs(), IsEmpty());
            return shown;
        };
        EXPECT_THAT(pass(5 * hour), IsEmpty());
        EXPECT_FALSE(EffectOf<IEventBannerProvider>(event).ShouldShowMainMenuEventBanner());
        EXPECT_EQ(pass(2 * hour), coming);
        EXPECT_TRUE(EffectOf<IEventBannerProvider>(event).ShouldShowMainMenuEventBanner());
        EffectOf<IEventBannerProvider>(event).ShowDialogFromEventBanner();
        EXPECT_EQ(CloseDialogs(), coming) << "the banner tells it again";
        EXPECT_EQ(pass(24 * hour), start);
        EXPECT_EQ(event->Status(), Ongoing);
        EXPECT_EQ(pass(20 * hour), end);
        EXPECT_FALSE(event);
    }
}

TEST_F(AnnouncementsTest, AnEventThatBeginsOnTheMainMenuIsNotComingSoon) {
    const std::pair<AnyMessage, std::string> cases[] = {
        {Messages::EventEffectClassicAnnouncement{"FAIR"}, "Takeover Event Dialog: Running"},
        {Messages::EventEffectTakeoverDialog{"fair", "FAIR", 0, ""}, "Server Takeover Event: Started"}};
    for (const auto& [announcement, start] : cases) {
        Begin({"fair", {announcement}, {}, 1.01, hour});
        RunSeconds(3);
        EXPECT_THAT(CloseDialogs(), ElementsAre(start));
        RemoveEvent("fair");
        CloseDialogs();
    }
}

TEST_F(AnnouncementsTest, TheLastWordDependsOnTheGoal) {
    const struct {
        AnyMessage announcement;
        int tokens;
        std::vector<std::string> end;
    } cases[] = {{classic, 1, {"event_failure"}},
                 {classic, 2, {}},
                 {takeover, 1, {"Server Takeover Event: Failed"}},
                 {takeover, 2, {"Server Takeover Event: Completed"}}};
    for (const auto& [announcement, tokens, end] : cases) {
        const Ref<Event> event = Begin({"hunt", {announcement, twoTokens}, {}, -hour, hour});
        EXPECT_EQ(CloseDialogs().size(), 1u) << "one that has begun is not also coming soon";
        CollectTokens(tokens);
        Pass(2 * hour);
        EXPECT_EQ(CloseDialogs(), end);
        EXPECT_FALSE(event);
    }
}

TEST_F(AnnouncementsTest, OfAnEventThatPassesDuringARunOnlyTheEndIsToldAfterIt) {
    const struct {
        AnyMessage announcement;
        std::vector<std::string> dialogs;
    } cases[] = {{classic, {"event_failure"}}, {takeover, {"Server Takeover Event: Failed"}}, {cards, {}}};
    for (const auto& [announcement, dialogs] : cases) {
        const Ref<Event> event = Begin({"brief", {announcement, twoTokens}, {}, 2 * day, 3 * day});
        ASSERT_TRUE(StartUnharmed());
        m_events->Clear();
        Pass(4 * day);
        EXPECT_EQ(event->Status(), AboutToStart);
        EXPECT_FALSE(m_events->Has("OnDialogShown"));

        ASSERT_TRUE(GoHome());
        EXPECT_TRUE(RunUntil([&] { return DialogStack::IsDialogShown() || !event; }));
        EXPECT_EQ(CloseDialogs(), dialogs);
        EXPECT_FALSE(event);
    }
}

TEST_F(AnnouncementsTest, AnEndThatAWrongClockBroughtDoesNotStandForTheRealOne) {
    const EventPlan plan{"hunt", {takeover, twoTokens}, {}, -hour, hour};
    const Ref<Event> early = Begin(plan);
    CloseDialogs();
    early->SetStatus(Ended);
    Restore(plan);
    EXPECT_THAT(CloseDialogs(), ElementsAre("Server Takeover Event: Failed"));

    CollectTokens(2);
    Pass(2 * hour);
    EXPECT_THAT(CloseDialogs(), ElementsAre("Server Takeover Event: Completed"));
}

TEST_F(AnnouncementsTest, TwoThatShareTheGamesDialogTakeTurns) {
    const Ref<Event> first = Begin({"first", {classic}}), second = Begin({"second", {classic}});
    EXPECT_EQ(CloseDialogs().size(), 2u);
    EXPECT_TRUE(first->Status() == Ongoing && second->Status() == Ongoing);
}

TEST_F(AnnouncementsTest, ADialogKeepsTheBundleOfAnEventThatHasGone) {
    for (const AnyMessage& announcement : {AnyMessage(classic), AnyMessage(takeover)}) {
        const std::weak_ptr bundle = Begin({"fair", {announcement}})->GetAllEffects().front()->BundleHold();
        RemoveEvent("fair");
        RunSeconds(6);
        EXPECT_FALSE(bundle.expired());
        CloseDialogs();
        EXPECT_TRUE(bundle.expired());
    }
}

TEST_F(AnnouncementsTest, TheBannerShowsTheProgressAndTheTimeOfJustThatEvent) {
    const Ref<Event> hunt = Begin({"hunt", {classic, twoTokens}, {}, -hour, 3 * hour});
    const Ref<Event> fair = Begin({"fair", {classic}, {}, -hour, 3 * day});
    CloseDialogs();
    CollectTokens(1);
    const auto shown = [](std::string_view part) { return Find(DialogStack::CurrentDialog()->GetObject(), part); };

    EffectOf<IEventBannerProvider>(hunt).ShowDialogFromEventBanner();
    EXPECT_EQ(TextIn(*shown("Bar")), "1/2");
    EXPECT_EQ(TextIn(*shown("Running")), "3 hours left");
    DialogStack::HideDialog();
    EffectOf<IEventBannerProvider>(fair).ShowDialogFromEventBanner();
    EXPECT_FALSE(shown("Bar")->Active());
    EXPECT_EQ(TextIn(*shown("Running")), "3 days left");
}

TEST_F(AnnouncementsTest, ItsLinkOpensThePageOfTheDevicesCountryOnceThePlayerAgrees) {
    const auto here = ParseEnumeration<Messages::Iso2CountryCode>(QVCore::GetDeviceISO2CountryCode(),
                                                                  Enumeration::Match::IgnoringCase);
    Messages::EventEffectTakeoverDialog linked = takeover;
    linked.buttonURLOverrides = {{std::nullopt,
                                  {{Messages::Iso2CountryCode::AQ, "https://example.com/ice"}},
                                  {{here.value(), "https://example.com/here"}},
                                  {{here.value(), "https://example.com/again"}}}};
    Begin({"fair", {linked}});
    Play("0.5 tap Link");
    RunSeconds(0.5);
    EXPECT_EQ(DialogStack::GetDialogShown(), "General Info Dialog");
    EXPECT_THAT(Device::OpenedAddresses(), IsEmpty());
    Play("tap First");
    EXPECT_THAT(Device::OpenedAddresses(), ElementsAre("https://example.com/here"));

    const auto dialog = DialogStack::Instance()->FindDialog("Takeover Event Dialog").As<Dialog_TakeoverEvent>();
    // Opens no page, because the dialog's contentURL is still empty.
    dialog->Action_OpenWebView();
    EXPECT_EQ(Device::OpenedAddresses().size(), 1u);
    *static_cast<std::string*>(FindMember(*dialog, "contentURL").Field()) = "https://example.com/fair";
    dialog->Action_OpenWebView();
    EXPECT_EQ(Device::OpenedAddresses().back(), "https://example.com/fair");
}

TEST_F(AnnouncementsTest, TheWaitForACharacterTakesProgressOnlyWhenAllowedOrForced) {
    using Wait = Dialog_CharacterEventSwitchWait;
    Wait::Display(StoreContent::GetStoreEntry("Head Start"));
    const Wait& dialog = *DialogStack::CurrentDialog().As<Wait>();
    Wait::SetProgress(0.5f, /*force=*/false);
    EXPECT_EQ(dialog.DownloadSliderVal(), 0);
    Wait::SetProgress(1.5f, /*force=*/true);
    EXPECT_EQ(dialog.DownloadSliderVal(), 1);
    Wait::AllowProgress(true);
    Wait::SetProgress(0.5f, /*force=*/false);
    EXPECT_EQ(dialog.DownloadSliderVal(), 0.5f);
    Wait::CloseDialog();
    EXPECT_FALSE(Wait::CurrentlyDisplayed());
}

}
