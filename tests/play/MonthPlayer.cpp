#include "play/MonthPlayer.h"
#include "common/AppModes.h"
#include "engine/device/Screen.h"
#include "engine/ui/pointers/HitTest.h"
#include "menus/builder/BuilderPin.h"
#include "menus/builder/BuilderPinManager.h"
#include "menus/builder/BuilderPinManager_UI.h"
#include "menus/builder/BuilderPin_UI.h"
#include "menus/characters/screen/CharacterUpgradeProgressBar.h"
#include "menus/missions/MissionCardFrontEnd.h"
#include "menus/store/StoreEntryController.h"
#include "progress/characters/Carousel.h"
#include "progress/characters/CharacterState.h"
#include "progress/levels/ProgressionManager.h"
#include "progress/missions/Mission.h"
#include "progress/missions/MissionSystem.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/stats/StatListener.h"
#include "progress/store/StoreContent.h"
#include "progress/store/StoreUtils.h"
#include "progress/wallets/GemStorage.h"
#include "progress/wallets/RingStorage.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuStack.h"

namespace {

constexpr double readingTime = 0.5, slipTime = 0.9; // seconds

bool HasMission(StatListener::StatType kind) {
    const MissionSystem& missions = MissionSystem::Instance();
    for (int slot = 0; slot < missions.GetSlotCount(); ++slot)
        if (const Ref<Mission> mission = missions.GetMission(slot))
            if (mission->Specification().Common().statType == kind) return true;
    return false;
}

// Returns the permanent upgrade for which the player saves star rings at present, or null.
const StoreEntry* NextLastingThing() {
    for (const char* thing : {"free_revive", "double_rings"})
        if (const StoreEntry* entry = StoreContent::GetStoreEntry(thing); !entry->Has(StoreEntry::State::Purchased))
            return entry;
    return nullptr;
}
int Savings() {
    const StoreEntry* thing = NextLastingThing();
    return thing ? StoreUtils::GetItemCost(*thing) : 0;
}
// Returns how many gems the player can spend. Spare star rings count too: two make a gem. Once the player has the
// permanent upgrades, star rings are kept for heroes.
int GemsToSpend() {
    const int spare = NextLastingThing() ? std::max(RingStorage::TotalStarRings() - Savings(), 0) : 0;
    return GemStorage::TotalCount() + spare / 2;
}

std::vector<UpgradeStep> UpgradesToCome() {
    std::vector<UpgradeStep> steps;
    for (const std::string& hero : Carousel::CharactersToShow()) {
        if (!CharacterState::CharacterUnlocked(hero)) continue;
        for (const PowerUpType type : PowerUpsInventory::UpgradeablePowerUps)
            if (UpgradeStep step = UpgradeStep::Of(hero, type); !step.IsMaxedOut()) steps.push_back(std::move(step));
    }
    return steps;
}

// Returns how much of a currency the player can spend. Keeps enough gems for the most expensive building. Keeps enough
// star rings for the most expensive upgrade for which the player has the cards.
int Spare(PaymentMethod currency) {
    int kept = 0;
    if (currency == PaymentMethod::Gems)
        for (int zone = 0; zone < ProgressionManager::GetAvailableZonesCount(); ++zone)
            for (const ActivePinData& pin :
                 SiteProgress::RetrieveSaveData(ProgressionManager::GetAvailableZoneByIndex(zone)).m_activePinData)
                kept = std::max(kept, pin.GemCost);
    if (currency == PaymentMethod::StarRings)
        for (const UpgradeStep& step : UpgradesToCome())
            if (step.HasEnoughCardsToPurchase()) kept = std::max(kept, step.record.costKorvex);
    return StoreUtils::Balance(currency) - kept;
}

bool CanSpare(const StoreEntry& price) { return StoreUtils::GetItemCost(price) <= Spare(price.m_payment); }

// Returns the first of these packs for which the player has enough to spare, or null.
const StoreEntry* FirstPack(std::initializer_list<const char*> packs) {
    for (const char* pack : packs)
        if (const StoreEntry* entry = StoreContent::GetStoreEntry(pack); CanSpare(*entry)) return entry;
    return nullptr;
}

// Returns the next thing to buy in the store, or null: first a permanent upgrade, then cards for a hero's upgrade. If
// the player lacks the currency for cards, it is a pack of that currency, paid with another one.
const StoreEntry* NextPurchase() {
    if (const StoreEntry* thing = NextLastingThing())
        return RingStorage::TotalStarRings() >= Savings() ? thing : nullptr;

    // Buy the cards first for the upgrade that lacks the fewest.
    std::vector<UpgradeStep> upgrades = UpgradesToCome();
    std::ranges::sort(upgrades, {},
                      [](const UpgradeStep& step) { return step.record.costCharacterCards - step.cardsOwned; });
    bool lacksCards = false;
    for (const UpgradeStep& step : upgrades) {
        if (step.HasEnoughCardsToPurchase()) continue;
        StoreEntry* offer = StoreContent::GetStoreEntry("Cards " + step.characterID);
        StoreContent::ValidateEntry(*offer);
        if (offer->IsHidden()) continue;
        if (CanSpare(*offer)) return offer;
        lacksCards = true;
    }
    if (const StoreEntry* gems = FirstPack({"Gems Medium", "Gems Small"}); lacksCards && gems) return gems;
    const bool lacksStarRings = lacksCards || Spare(PaymentMethod::StarRings) < 0;
    const bool needsHisRings = std::ranges::any_of(upgrades, &UpgradeStep::available);
    return lacksStarRings && !needsHisRings ? FirstPack({"Korvex Large", "Korvex Medium"}) : nullptr;
}

}

void MonthPlayer::SitDown(int runs) {
    m_pilot.emplace(m_hand);
    m_runsLeft = runs;
    m_isDone = m_hasSeenAllSites = false;
    m_nextLook = m_slipEnds = 0;
    m_errand = Errand::Rewards;

    const std::map<std::string, int> before = std::exchange(m_daysOfMissions, {});
    for (int slot = 0; slot < MissionSystem::Instance().GetSlotCount(); ++slot)
        if (const Ref<Mission> mission = MissionSystem::Instance().GetMission(slot)) {
            const auto known = before.find(mission->GetIdentifier());
            m_daysOfMissions[mission->GetIdentifier()] = known == before.end() ? 1 : known->second + 1;
        }
}

void MonthPlayer::Play() {
    if (AppModes::InGame()) return Run();
    // After a swipe, the next hero's prices take a moment to appear.
    if (m_hand.IsBusy()) m_nextLook = Clock::UnscaledTime() + readingTime;
    if (m_isDone || Clock::UnscaledTime() < m_nextLook) return;
    m_nextLook = Clock::UnscaledTime() + readingTime;
    Look();
}

// Plays a run. The faster the runner gets, the more often the player reacts too late. Half of the runs take longer than
// 90 seconds.
void MonthPlayer::Run() {
    if (OnceIn(160 / (20 + AppModes::TimeInGame()))) m_slipEnds = Clock::UnscaledTime() + slipTime;
    if (Clock::UnscaledTime() < m_slipEnds) return;
    m_pilot->Steer();
    if (m_hand.IsBusy() || !OnceIn(5)) return;
    if (HasMission(StatListener::StatType::Jump)) m_hand.Do("swipe up");
    else if (HasMission(StatListener::StatType::Roll)) m_hand.Do("swipe down");
}

void MonthPlayer::Look() {
    if (DialogStack::IsDialogShown()) {
        TapFirstOf({"HeroOkButton", "DeclineButton", "Confirm", "Cancel", "Close"});
        return;
    }
    switch (MenuStack::GetCurrentPageEnum()) {
    case MenuEnums::menu_main: return AtMainMenu();
    case MenuEnums::menu_character_screen: return AtTheHeroes();
    case MenuEnums::menu_builder: return AtTheBuilder();
    case MenuEnums::menu_store_rings: return AtTheStore();
    case MenuEnums::menu_rewards: return AtTheRewards();
    default: return PassAnyPage();
    }
}

void MonthPlayer::AtMainMenu() {
    if (!FindTouchPoint("PlayButton")) return;
    if (m_habits == Habits::OpensNoMenu) m_errand = Errand::Run;
    switch (m_errand) {
    case Errand::Rewards:
        m_errand = Errand::Heroes;
        Tap("RewardsButton");
        return;
    case Errand::Heroes:
        m_errand = Errand::Builder;
        m_heroesSeen = 0;
        m_scrollsUp = !m_scrollsUp;
        Tap("HeroesButton");
        return;
    case Errand::Builder:
        m_errand = Errand::Store;
        m_isAtFirstSite = false;
        if (!m_hasSeenAllSites || SiteProgress::GetBuildablePinCount(/*affordableOnly=*/true) > 0)
            TapFirstOf({"VillageButton", "BuildButton"}); // during a festival, the first leads to the festival's site
        return;
    case Errand::Store:
        m_errand = Errand::Run;
        if (NextPurchase()) Tap("StarRings");
        return;
    case Errand::Run:
        if (m_runsLeft == 0) {
            m_isDone = true;
        } else if (Tap("PlayButton")) {
            --m_runsLeft;
            m_errand = Errand::Rewards;
        }
    }
}

// Buys upgrades for the current hero. With rings to spare, the player also looks at other heroes.
void MonthPlayer::AtTheHeroes() {
    if (Tap("Unlock/RevealButton")) return;
    for (const char* bar : {"VriskBar", "MagnetBar", "MultiplierBar", "ShieldBar", "HeadStartBar"})
        for (const char* price : {"Buy", "Watch"})
            if (Tap(fmt::format("{}/{}", bar, price))) return;
    if (Tap(m_isUpgrading ? "BuyUpgrade" : "UpgradeBackButton")) {
        m_isUpgrading = false;
        return;
    }
    if (!FindTouchPoint("HeroesBackButton")) return;
    if (!NextLastingThing() && OpenAnUpgrade()) return;
    if (RingStorage::TotalBankedRings() > 2000 && ++m_heroesSeen < std::ssize(Carousel::CharactersToShow()))
        return m_hand.Do(m_scrollsUp ? "drag 0.2 0.52 0.2 0.4 0.3" : "drag 0.2 0.4 0.2 0.52 0.3");
    if (m_chance.Next(4) > 0 || !Tap("SelectButton")) Tap("HeroesBackButton");
}

// Opens the page of an upgrade that costs star rings. Only that page sells it.
bool MonthPlayer::OpenAnUpgrade() {
    for (const Ref<CharacterUpgradeProgressBar>& bar : Scene::FindAll<CharacterUpgradeProgressBar>()) {
        const Ref<Object> button = bar->GetObject().FindChild("Open");
        const std::optional<Vector2> point = button ? TouchPointOf(*button) : std::nullopt;
        if (!point || !bar->IsUpgradeAvailable()) continue;
        TapAt(*point);
        m_isUpgrading = true;
        return true;
    }
    return false;
}

// Builds at the oldest site first, because it is closest to unlocking its hero.
void MonthPlayer::AtTheBuilder() {
    if (BuilderPinManager::IsNull() || TapFirstOf({"BuildWithVideo", "BuildWithGems"})) return;
    if (!m_isAtFirstSite) {
        if (Tap("PreviousZone") || (!FindTouchPoint("NextZone") && !HasWaited())) return;
        m_isAtFirstSite = true;
    }
    if (TapAPin() || !HasWaited()) return; // another pin may still appear
    if (!m_hasSeenAllSites || SiteProgress::GetBuildablePinCount(/*affordableOnly=*/true) > 0) {
        if (Tap("NextZone")) return;
        m_hasSeenAllSites = true;
    }
    Tap("BuilderBackButton");
}

// Returns true at every sixth call.
bool MonthPlayer::HasWaited() {
    m_looks = (m_looks + 1) % 6;
    return m_looks == 0;
}

bool MonthPlayer::TapAPin() {
    for (const Ref<BuilderPin_UI>& view : Scene::FindFirst<BuilderPinManager_UI>()->Views()) {
        const BuilderPin& pin = *view->Pin();
        const std::optional<Vector2> point = TouchPointOf(view->Marker());
        if (!point || !pin.Terms().IsUnlocked() || pin.SelectedVariant().gemCost > GemsToSpend()) continue;
        TapAt(*point);
        m_looks = 0;
        return true;
    }
    return false;
}

// Collects rewards. Swaps a mission that the player couldn't complete in three days.
void MonthPlayer::AtTheRewards() {
    if (Tap("SwapVideoButton")) return;
    for (const Ref<MissionCardFrontEnd>& card : Scene::FindAll<MissionCardFrontEnd>()) {
        const Ref<Mission> mission = card->GetMission();
        const Ref<Object> button = card->GetObject().FindChild("Face/Mission/SwapButton");
        const std::optional<Vector2> point = button ? TouchPointOf(*button) : std::nullopt;
        if (!mission || !point || m_daysOfMissions[mission->GetIdentifier()] < 4) continue;
        m_daysOfMissions.erase(mission->GetIdentifier());
        return TapAt(*point);
    }
    PassAnyPage();
}

// Buys one thing on each visit. Scrolls to find it, because permanent upgrades are far down the page.
void MonthPlayer::AtTheStore() {
    const StoreEntry* thing = m_hasBought ? nullptr : NextPurchase();
    if (!thing) {
        if (Tap("LeaveStore")) m_hasBought = false;
        return;
    }
    for (const Ref<StoreEntryController>& card : Scene::FindAll<StoreEntryController>()) {
        const Ref<Object> button = card->GetObject().FindChild("Price/Buy");
        if (card->GetStoreEntry() != thing || !button) continue;
        if (const std::optional<Vector2> point = TouchPointOf(*button)) {
            m_hasBought = true;
            return TapAt(*point);
        }
    }
    m_hand.Do("drag 0.5 0.3 0.5 0.7 2"); // slowly, because a tap on a gliding list only stops it
}

// Taps one button of the page: a button that gives something, or else one that leaves the page.
void MonthPlayer::PassAnyPage() {
    if (m_habits == Habits::OpensNoMenu && m_runsLeft > 0 && Tap("AgainButton")) {
        --m_runsLeft;
        return;
    }
    TapFirstOf({"ClaimButton", "CollectButton", "FreeSpinButton", "RevealButton", "FreeReviveButton", "DeclineButton",
                "NextButton", "SkipButton", "HomeButton", "BackButton"});
}

void MonthPlayer::TapAt(Vector2 point) {
    const Vector2 place = point / Screen::Size();
    m_hand.Do(fmt::format("tap {:.3f} {:.3f}", place.x, place.y));
}

bool MonthPlayer::Tap(std::string_view button) {
    if (!m_hand.Tap(button)) return false;
    m_lastMove = fmt::format("{} on {}", button, MenuStack::GetMenuShown());
    return true;
}

bool MonthPlayer::TapFirstOf(std::initializer_list<std::string_view> buttons) {
    return std::ranges::any_of(buttons, [this](std::string_view button) { return Tap(button); });
}
