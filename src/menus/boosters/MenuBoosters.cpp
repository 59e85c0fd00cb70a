#include "menus/boosters/MenuBoosters.h"
#include "common/AppModes.h"
#include "common/audio/Audio.h"
#include "common/events/EventDispatch.h"
#include "common/ui/buttons/QVButton.h"
#include "menus/boosters/BoostersHelpController.h"
#include "menus/triggers/MenuTriggers.h"
#include "progress/characters/Carousel.h"
#include "progress/characters/CharacterState.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/store/StoreContent.h"
#include "progress/store/StoreUtils.h"
#include "run/effects/ParticlePlayer.h"
#include "run/track/generation/TrackGenerator.h"
#include "shell/loading/ZoneTransitionOverlay.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuStack.h"

REGISTER_TYPE(MenuBoosters);

namespace {

using enum PowerUpType;

constexpr std::string_view purchaseReason = "Booster";
constexpr std::array<std::string_view, Boosters::NumberOfBoosters> storeEntries{
    "booster_spring_bonus", "booster_enemy_combo", "booster_ring_streak", "booster_score_multiplier",
    "booster_golden_enemy"};

void Play(Ref<SoundClip> sound) { Audio::PlayClip(sound, /*loop=*/false); }

int Owned(PowerUpType booster) { return PowerUpsInventory::GetPowerUpCount(booster, Carousel::FrontCharacterID()); }

std::string_view EntryName(PowerUpType booster) { return storeEntries.at(Boosters::BoosterIndex(booster)); }

StoreEntry* EntryOf(PowerUpType booster) { return StoreContent::GetStoreEntry(EntryName(booster)); }

StoreQuote PriceOf(PowerUpType booster) {
    const StoreEntry* entry = EntryOf(booster);
    return entry ? StoreUtils::Quote(*entry) : StoreQuote();
}

int FirstFreeSlot() { return Boosters::IsBoosterSelectedSlot(None); }

// Returns the boosters that can fill a free slot: those that the player owns or, if `owned` is false, those that the
// player can buy now.
std::vector<PowerUpType> FindFillers(bool owned) {
    std::vector<PowerUpType> fillers;
    for (const PowerUpType booster : Boosters::All) {
        if (Boosters::IsBoosterSelected(booster) || Boosters::IsBoosterActive(booster)) continue;
        if ((Owned(booster) > 0) != owned) continue;
        if (owned || (EntryOf(booster) && StoreUtils::Shortfall(PriceOf(booster)) == 0)) fillers.push_back(booster);
    }
    return fillers;
}

}

void MenuBoosters::OnStart() {
    MenuRoot::OnStart();
    EventDispatch::RegisterInterest("OnStorePurchaseCompleted", this, &MenuBoosters::Event_OnStorePurchaseCompleted,
                                    EventDispatch::Priority::Lowest);
    EventDispatch::RegisterInterest("OnStoreUpdateFinished", this, &MenuBoosters::Event_OnStoreUpdateFinished);
}

void MenuBoosters::BeforeShow(const std::any&) {
    m_characterUnlocked = CharacterState::CharacterUnlocked(Carousel::FrontCharacterID());
    m_requestedType.reset();
    ShowMultiplierOf(None);
    Refresh();
}

void MenuBoosters::AfterHide() {
    for (const Ref<SlotDesc> slot : m_kanvuActBooster) ParticlePlayer::Stop(slot->SelectionEffect());
}

bool MenuBoosters::OnBackButton() {
    Trigger_Back();
    return BackButtonHandler::BackButtonProcessed;
}

// Closes the page. After a run, opens the results page again, because this page has replaced it.
void MenuBoosters::Trigger_Back() {
    if (AppModes::InMenu()) Close();
    else MenuStack::MoveToPage(MenuEnums::menu_game_over, /*replaceCurrent=*/true);
}

void MenuBoosters::Trigger_DisplayHelpDialog() { DialogStack::ShowDialog("Boosters Help"); }

bool MenuBoosters::CanRun() const {
    return m_characterUnlocked && TrackGenerator::Instance()->IsTrackGenerated() &&
           !ZoneTransitionOverlay::IsTransitioning();
}

void MenuBoosters::Trigger_RequestStartGame() {
    if (!CanRun()) return Play(m_slotUnavailableChoice);
    MenuTriggers::Instance()->StartGame();
    Play(m_slotAvailableChoice);
}

void MenuBoosters::Toggle(PowerUpType booster) {
    if (m_boostersHelpController->TriggeredHelpWindow()) return;
    if (Boosters::IsBoosterSelected(booster)) Trigger_RemoveBooster(booster);
    else RequestBooster(booster);
}

void MenuBoosters::RequestBooster(PowerUpType booster) {
    if (FirstFreeSlot() == Boosters::NoSlot) return Play(m_slotUnavailableChoice);
    Play(m_slotAvailableChoice);
    const int missing = StoreUtils::Shortfall(PriceOf(booster));
    if (Owned(booster) > 0 || missing == 0) return AddBooster(booster);
    if (StorePurchases::IsPurchaseInProgress()) return;
    m_requestedType = booster;
    Refresh();
    StorePurchases::BuyBestVirtualCurrencyBundle(EntryOf(booster), missing, purchaseReason);
}

// Puts the booster into the first free slot. If the player owns none, buys one first. The caller must check that the
// player can pay.
void MenuBoosters::AddBooster(PowerUpType booster) {
    const int slot = FirstFreeSlot();
    if (slot == Boosters::NoSlot || Boosters::IsBoosterSelected(booster)) return;
    if (Owned(booster) == 0)
        StorePurchases::RequestPurchase(EntryName(booster),
                                        StorePurchases::LowCurrencyResponse::PurchaseCurrencyAndItem, purchaseReason);
    if (Owned(booster) == 0) return;
    Boosters::SetSelectedBoosterSlot(slot, booster);
    ParticlePlayer::Play(m_kanvuActBooster[slot]->SelectionEffect());
    ShowMultiplierOf(booster);
    Refresh();
}

void MenuBoosters::Event_OnStorePurchaseCompleted(const StoreEntry*, StorePurchases::Result result) {
    const std::optional<PowerUpType> waiting = std::exchange(m_requestedType, std::nullopt);
    if (!IsShowing()) return;
    if (waiting && result == StorePurchases::Result::Success) StartWhileShown(AddOnceStoreIsFree(*waiting));
    Refresh();
}

void MenuBoosters::Event_OnStoreUpdateFinished() const {
    if (!IsHidden()) Refresh();
}

Routine MenuBoosters::AddOnceStoreIsFree(PowerUpType booster) {
    co_await NextFrame();
    co_await Until([] { return !StoreUtils::IsStoreBusy(); });
    if (StoreUtils::Shortfall(PriceOf(booster)) == 0) AddBooster(booster);
}

void MenuBoosters::FillBoosters() {
    if (!std::exchange(Shared<FillRequest>().due, false)) return;
    for (int free = Boosters::BoostersSlots - Boosters::GetNumberOfSelectedBoosters(); free > 0; --free) {
        std::vector<PowerUpType> fillers = FindFillers(/*owned=*/true);
        if (fillers.empty()) fillers = FindFillers(/*owned=*/false);
        if (!fillers.empty()) RequestBooster(fillers[Random::Range(0, int(fillers.size()))]);
    }
    ShowMultiplierOf(None);
}

// Removing a booster from its slot refunds nothing: a bought booster stays in the inventory.
void MenuBoosters::Trigger_RemoveBooster(PowerUpType booster) {
    Boosters::ClearSelectedBoosterSlot(Boosters::IsBoosterSelectedSlot(booster));
    ShowRemoval();
}

void MenuBoosters::Trigger_RemoveSlot(int slot) {
    Boosters::RemoveBoosterInSlot(slot);
    ShowRemoval();
}

void MenuBoosters::ShowRemoval() const {
    Play(m_slotRemove);
    ShowMultiplierOf(None);
    Refresh();
}

void MenuBoosters::Refresh() const {
    for (const PowerUpType booster : Boosters::All)
        m_kanvuBooster[Boosters::BoosterIndex(booster)]->Show(booster, Owned(booster), EntryOf(booster),
                                                              /*blocked=*/m_requestedType.has_value());
    for (int slot = 0; slot < Boosters::BoostersSlots; ++slot) {
        const PowerUpType booster = Boosters::GetSelectedBoosters()[slot];
        m_kanvuActBooster[slot]->Show(
            booster, booster == None ? nullptr : m_kanvuBooster[Boosters::BoosterIndex(booster)]->Picture());
    }
    m_helpButton->SetInteractable(!m_requestedType);
}
