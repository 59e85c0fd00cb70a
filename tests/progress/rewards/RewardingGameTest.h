#pragma once
#include "common/saves/PropertyStore.h"
#include "common/time/TimeValidation.h"
#include "engine/ui/Text.h"
#include "play/PlayedGameTest.h"
#include "progress/store/StoreUtils.h"
#include "progress/wallets/RingStorage.h"
#include "services/platform/ServiceSettings.h"
#include "shell/stacks/DialogRoot.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuStack.h"
#include "support/ExpectedErrors.h"

// A new player in the main menu, with the store open and the clock trusted.
class RewardingGameTest : public PlayedGameTest {
protected:
    void SetUp() override { ASSERT_TRUE(Install(1) && Settle()); }
    [[nodiscard]] bool Settle() {
        return RunUntil([] { return TimeValidation::TrustedTime() && !StoreUtils::IsStoreBusy(); });
    }

    static int Rings() { return RingStorage::TotalBankedRings(); }
    static int StarRings() { return RingStorage::TotalStarRings(); }
    static void AnswerVideos(ServiceSettings::VideoAnswer answer) { ServiceSettings::rewardedAnswer.Set(answer); }

    // Back in time, if it is below 0.
    // On the device too, whose time the home server tells at the next login.
    void PassHours(double hours) {
        Clock::SetDeviceMilliseconds(DateTime::UtcNow().AddHours(hours).UnixMilliseconds());
        TimeValidation::SetTrustedTime(TimeValidation::GetCurrentTimeUtc().AddHours(hours));
        RunFrames(3);
    }
    // As a save from the cloud would: what the game has now, with these properties changed.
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
    // What the label of that name says in the dialog on the screen.
    static std::string DialogSays(std::string_view label) {
        for (const Ref<Text> text : DialogStack::CurrentDialog()->GetObject().FindAllBelow<Text>())
            if (text->Name() == label) return text->GetText();
        return {};
    }
};
