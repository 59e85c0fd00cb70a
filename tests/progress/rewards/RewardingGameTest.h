#pragma once
#include "common/saves/PropertyStore.h"
#include "common/time/TimeValidation.h"
#include "engine/ui/Text.h"
#include "play/PlayedGameTest.h"
#include "progress/characters/CharacterState.h"
#include "progress/store/StoreContent.h"
#include "progress/store/StoreUtils.h"
#include "progress/wallets/RingStorage.h"
#include "progress/wheel/WheelOfFortuneRewards.h"
#include "services/platform/ServiceSettings.h"
#include "shell/stacks/DialogRoot.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuStack.h"
#include "support/ExpectedErrors.h"

// Test fixture with a new player in the main menu, an open store and a trusted clock.
class RewardingGameTest : public PlayedGameTest {
protected:
    void SetUp() override { ASSERT_TRUE(Install(1) && Settle()); }
    [[nodiscard]] bool Settle() {
        return RunUntil([] { return TimeValidation::TrustedTime() && !StoreUtils::IsStoreBusy(); });
    }

    static int Rings() { return RingStorage::TotalBankedRings(); }
    static int StarRings() { return RingStorage::TotalStarRings(); }
    // Unlocks all heroes whose cards are jackpots of the wheel.
    static void UnlockHeroesOfTheWheel() {
        for (const std::string& id : WheelOfFortuneRewards::Instance()->JackpotRewardIDs())
            if (const StoreEntry* prize = StoreContent::GetStoreEntry(id); prize && !prize->m_character.empty())
                CharacterState::UnlockCharacter(prize->m_character, "Debug");
    }
    static void AnswerVideos(ServiceSettings::VideoAnswer answer) { ServiceSettings::rewardedAnswer.Set(answer); }

    // Lets hours pass, or sets the clock back if `hours` is negative. Also changes the device's clock, because the
    // game's built-in server takes the time from it at the next login.
    void PassHours(double hours) {
        Clock::SetDeviceMilliseconds(DateTime::UtcNow().AddHours(hours).UnixMilliseconds());
        TimeValidation::SetTrustedTime(TimeValidation::GetCurrentTimeUtc().AddHours(hours));
        RunFrames(3);
    }
    // Loads a save with the game's current values, except for these properties. A save from the cloud could do the
    // same.
    void LoadWith(std::initializer_list<std::pair<std::string_view, std::string_view>> properties) {
        PropertyStore::SaveImmediate();
        for (const auto& [name, value] : properties) PropertyStore::Store(name, value);
        PropertyStore::QuietSaveToFile();
        PropertyStore::Load();
    }

    void OpenPage(MenuEnums page) {
        MenuStack::MoveToPage(page);
        RunSeconds(1);
    }
    void PressBack() {
        Play("key Escape");
        RunSeconds(0.8);
    }
    [[nodiscard]] bool AwaitDialog(std::string_view identifier) {
        const bool came = RunUntil([&] { return DialogStack::GetDialogShown() == identifier; }, 20);
        RunSeconds(0.5);
        return came;
    }
    // Returns the text of this label in the current dialog.
    static std::string DialogSays(std::string_view label) {
        for (const Ref<Text> text : DialogStack::CurrentDialog()->GetObject().FindAllBelow<Text>())
            if (text->Name() == label) return text->GetText();
        return {};
    }
};
