/*
 * Checks which reminders the game plans with the device when the player leaves it. The tests hand
 * wanted times to LocalNotificationManager, then call Leave, which takes the focus away, reads the
 * plan from the notification bridge and gives the focus back. The wanted times and the planned
 * times differ, because reminders are moved away from each other and out of the night. Times are
 * written in the device's zone but handed over in UTC.
 */
#include "common/saves/ActiveProperties.h"
#include "common/saves/PropertyStore.h"
#include "common/time/TimeValidation.h"
#include "core/systems/ProcessManager.h"
#include "engine/text/TimeZone.h"
#include "services/platform/notifications/LocalNotificationManager.h"
#include "services/platform/notifications/QVNotifications.h"
#include "services/platform/notifications/QVNotificationsConfiguration.h"
#include "support/BootedGameTest.h"
#include "support/FlowText.h"
#include "support/Reports.h"

using testing::ElementsAre;
using testing::ElementsAreArray;
using testing::IsEmpty;
using enum LocalNotificationManager::ExistingNotificationReplacement;

namespace {

constexpr auto wheel = LocalNotificationType::WheelOfFortuneFreeSpinAvailable,
               mission = LocalNotificationType::MissionCooldownEnded,
               started = LocalNotificationType::CharacterEventStarted,
               endsSoon = LocalNotificationType::CharacterEventEndsSoon;

LocalNotificationManager& Reminders() { return *ProcessManager::GetSystem<LocalNotificationManager>(); }

// Returns a time on the device's clock. `day` is a day of January; the tests begin on 4 January.
DateTime At(int day, int hour, int minute = 0) {
    // The conversion uses the zone that is set at the time of the call, so a test must set its
    // zone before it builds its times.
    return DateTime::FromParts(2027, 1, day, hour, minute, 0, DateKind::Local)->ToUtc();
}

class RemindersTest : public BootedGameTest {
protected:
    // Leaves the game and returns the reminders that are planned then, such as "Wheel 5 15:00".
    std::vector<std::string> Leave() {
        // The plan exists only while the game is without focus, so it is copied before the focus
        // returns. The check after that makes sure that coming back has cancelled everything.
        World::SetFocus(false);
        RunFrames(2);
        std::vector<std::string> planned;
        for (const auto& it : QVNotifications::Instance()->Bridge().Planned()) {
            planned.push_back(it.category + ToText(it.fireDate.ToLocal(), {" d HH:mm"}));
            m_messages.push_back(it.message);
        }
        World::SetFocus(true);
        RunFrames(1);
        EXPECT_THAT(QVNotifications::Instance()->Bridge().Planned(), IsEmpty());
        return planned;
    }

    std::vector<std::string> m_messages;
};

TEST_F(RemindersTest, KeepApartAndOutOfTheNightOfTheDevicesZone) {
    ASSERT_TRUE(Boot());
    for (const char* zone : {"GMT", "GMT+08:00", "GMT-07:00"}) {
        ASSERT_TRUE(TimeZone::Set(zone));
        const struct {
            DateTime wheel, mission;
            std::vector<std::string> planned;
        } cases[] = {
            {At(5, 15), At(5, 15), {"Wheel 5 15:00", "Mission 5 16:00"}},
            {At(5, 15), At(5, 16), {"Wheel 5 15:00", "Mission 5 16:00"}},
            {At(5, 15), At(5, 14), {"Wheel 5 15:00", "Mission 5 16:00"}},
            {At(5, 15), At(5, 13, 59), {"Wheel 5 15:00", "Mission 5 13:59"}},
            {At(5, 21), At(5, 21), {"Wheel 6 08:00", "Mission 6 09:00"}},
            {At(5, 19), At(5, 19), {"Wheel 5 19:00", "Mission 6 08:00"}},
            {At(6, 2, 30), At(3, 12), {"Wheel 6 08:00"}},
        };
        for (const auto& row : cases) {
            Reminders().RequestClientDataNotification(mission, row.mission, {}, IfExistingIsLater);
            Reminders().RequestClientDataNotification(wheel, row.wheel, {}, Always);
            EXPECT_THAT(Leave(), ElementsAreArray(row.planned)) << zone;
        }
    }
}

TEST_F(RemindersTest, AnEventIsAnnouncedBeforeItEndsAndNeverAfter) {
    ASSERT_TRUE(Boot());
    // The reminder comes a day before the end. For an end on the 8th at 00:00 that is midnight, so
    // it moves to 08:00 on the 7th; for an end at 18:00 it stays at 18:00. The second request has
    // the same id and replaces the first.
    Reminders().RequestClientDataNotification(endsSoon, At(8, 0), At(8, 0), Always, "a", "Lantern Night");
    EXPECT_THAT(Leave(), ElementsAre("CharacterToken 7 08:00"));
    EXPECT_THAT(m_messages, ElementsAre(testing::StartsWith("Lantern Night ends soon")));
    Reminders().RequestClientDataNotification(endsSoon, At(8, 18), At(8, 18), Always, "a");
    EXPECT_THAT(Leave(), ElementsAre("CharacterToken 7 18:00"));
    Reminders().RemoveNotification(endsSoon, "a");

    // The first request is accepted, but 22:00 is night and the next morning's 08:00 is later than
    // the expiry at 06:00. The second is refused because the existing reminder is not later, and
    // the third, in local time, is refused even with Always.
    EXPECT_TRUE(Reminders().RequestClientDataNotification(started, At(6, 22), At(7, 6), IfExistingIsLater, "b"));
    EXPECT_FALSE(Reminders().RequestClientDataNotification(started, At(9, 12), At(10, 0), IfExistingIsLater, "c"));
    EXPECT_FALSE(Reminders().RequestClientDataNotification(started, At(6, 12).ToLocal(), {}, Always, "c"));
    EXPECT_THAT(Leave(), IsEmpty()) << "it would be over by the morning";

    Reminders().AddExternalGameNotification("news", 0, "OPTIONS_VERSION", "BUTTON_PLAY", /*localiseFormatString=*/true);
    // The second request doesn't move the first, and 03:00 stays although it is night. Both the
    // format and its argument are text keys, which become "Version Play".
    Reminders().RequestExternalDataNotification("news", At(5, 3), {}, false);
    Reminders().RequestExternalDataNotification("news", At(5, 4), {}, false);
    EXPECT_THAT(Leave(), ElementsAre("Unknown 5 03:00"));
    EXPECT_EQ(m_messages.back(), "Version Play");
}

TEST_F(RemindersTest, SurviveARestartAndASaveThatComesAgain) {
    ASSERT_TRUE(Boot());
    EXPECT_EQ(QVNotifications::Instance()->Bridge().GetChannel().name, "Reminders");
    for (const auto type : {wheel, mission}) Reminders().RequestClientDataNotification(type, At(5, 15), {}, Always);
    const std::vector<std::string> planned = Leave();

    ASSERT_TRUE(Boot());
    EXPECT_EQ(Leave(), planned);
    // The save now claims far more reminders than it holds. Loading it twice must neither trust
    // that count nor add the two reminders again.
    PropertyStore::Store("ActiveLocalNotificationCount", 2'000'000'000);
    const std::string save = PropertyStore::GetSaveContentsString();
    for (int i = 0; i < 2; ++i) ASSERT_TRUE(PropertyStore::ProcessSaveString(save));
    EXPECT_EQ(Reminders().ActiveNotifications().size(), 2u);
    EXPECT_EQ(Leave(), planned);

    // Both reminders were wanted for 15:00, and the mission's was only moved to 16:00. At 15:30
    // its wanted time is over, so it is not planned again.
    ASSERT_TRUE(Boot({"--set", "now=2027-01-05T15:30Z"}));
    EXPECT_THAT(Reports("notification_sent"), testing::SizeIs(1));
    EXPECT_THAT(Leave(), IsEmpty()) << "the mission is there too, and the player has seen it";
}

}
