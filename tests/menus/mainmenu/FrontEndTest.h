#pragma once

#include "common/saves/PropertyStore.h"
#include "engine/io/Folders.h"
#include "engine/ui/Text.h"
#include "play/PlayedGameTest.h"
#include "progress/levels/XpSystem.h"
#include "progress/stats/PlayerStats.h"
#include "progress/tutorial/FTUEManager.h"
#include "run/tutorial/TutorialSystem.h"
#include "shell/loading/ZoneTransitionOverlay.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuRoot.h"
#include "shell/stacks/MenuStack.h"
#include "shell/stacks/ScreenBlockController.h"

// Test fixture in the main menu of a player who has finished the first steps. One run is counted already, so no daily
// reward, promotion or request for a rating appears.
class FrontEndTest : public PlayedGameTest {
protected:
    using enum MenuEnums;

    void SetUp() override {
        ASSERT_TRUE(Install(1));
        RunSeconds(0.5);
    }
    // Restarts the game with its current save, in which these properties are changed.
    void Restart(const std::map<std::string, std::string>& changes = {}, bool skipTutorial = true) {
        PropertyStore::SaveImmediate();
        for (const auto& [name, value] : changes) PropertyStore::Store(name, value);
        PropertyStore::QuietSaveToFile();
        PropertyStore::PermanentDisablePropertyStore();
        ASSERT_TRUE(Boot({"--data", Folders::Data(), "--set", fmt::format("skip-tutorial={}", skipTutorial)}));
        RunSeconds(0.5);
    }

    static Ref<MenuRoot> Page(MenuEnums id) { return MenuStack::Instance().GetMenuPage(id); }
    template <class T> static T& In(MenuEnums page) { return *Page(page)->GetObject().FindBelow<T>(Include::Inactive); }
    static Ref<Object> Find(const Object& root, std::string_view name) {
        Ref<Object> found;
        root.Walk(Include::Inactive,
                  [&](Object& object) { return !(found = object.Name() == name ? &object : nullptr); });
        return found;
    }
    static Object& Element(MenuEnums page, std::string_view name) { return *Find(Page(page)->GetObject(), name); }
    static std::string TextIn(const Object& object) { return object.FindBelow<Text>(Include::Inactive)->GetText(); }

    static bool IsOn(MenuEnums page) {
        return MenuStack::GetCurrentPageEnum() == page && !MenuStack::IsTransitioning();
    }
    // Returns true if the player can use the page: no curtain, block or dialog is in the way.
    static bool IsFreeOn(MenuEnums page) {
        return IsOn(page) && !ZoneTransitionOverlay::IsActive() && !ScreenBlockController::Instance()->IsBlocked() &&
               !DialogStack::IsDialogShown();
    }
    [[nodiscard]] bool Reach(MenuEnums page) {
        return RunUntil([page] { return IsFreeOn(page); });
    }
    // Taps an element as soon as it can be touched.
    [[nodiscard]] bool Tap(std::string_view element) {
        return RunUntil([&] { return m_hand.Tap(element); }) && RunUntil([this] { return !m_hand.IsBusy(); });
    }
    void Back() { Play("key Escape"); }
    // Leaves the main menu and arrives again.
    void Arrive() {
        MenuStack::MoveToPage(menu_credits);
        RunFrames(2);
        MenuStack::MoveToPage(menu_main);
        ASSERT_TRUE(RunUntilEvent("MainMenuActive"));
    }

    static void SetRuns(int total) { PlayerStats::SetStat(PlayerStats::StatNames::NumberOfRuns_Total, total); }
    static void GiveLevel(int level, bool withDialog = false) {
        XpSystem::AwardXp(XpSystem::GetAbsoluteThresholdForLevel(level) - XpSystem::XpAmount(), "test", false,
                          !withDialog);
    }
};
