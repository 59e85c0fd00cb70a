/*
 * Draws the pips of one power-up and, on bars with a button, runs a purchase started from that
 * bar. Initialise reads a new UpgradeStep into m_step, which the pips, the price and the purchase
 * share. A purchase goes from Action_RequestPurchaseUpgrade through the event handlers to
 * AnimateUpgradeSequence, which reads the step again and plays the effect.
 * m_pendingUpgradePurchase stays set all that time; without it the handlers ignore events, so
 * purchases made elsewhere don't animate here.
 */
#include "menus/characters/screen/CharacterUpgradeProgressBar.h"
#include "common/localisation/LanguageUtils.h"
#include "common/ui/buttons/ButtonState.h"
#include "common/ui/buttons/QVButton.h"
#include "common/ui/effects/Gradient.h"
#include "common/ui/sounds/UISoundEffectManager.h"
#include "engine/graphics/assets/Material.h"
#include "engine/particles/ParticleEffect.h"
#include "engine/sound/SoundClip.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/layout/Layout.h"
#include "menus/frame/TopRingBarOverlay.h"
#include "progress/store/StoreEntry.h"
#include "services/server/VriskServer.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/ScreenBlockController.h"

REGISTER_TYPE(CharacterUpgradeProgressBar);

namespace {

bool ShortcutPurchasesEnabled() {
    return ProcessManager::GetSystem<VriskServer>()->GetGameData().UpgradeScreen().enableCarouselUpgrades;
}

// Without a top bar the answer is false, so the upgrade sequence doesn't wait for a bar that isn't
// there.
bool IsLevelingUp() { return TopRingBarOverlay::Instance() && TopRingBarOverlay::Instance()->IsLevelingUp(); }

float ExplosionSeconds(Object& pip) {
    float longest = 0;
    for (const Ref<ParticleEffect>& effect :
         pip.FindChild("[Particle] Unlock Particle")->FindAllBelow<ParticleEffect>())
        longest = std::max(longest, effect->Duration());
    return longest;
}

void PutOn(Object& mark, Object& pip) {
    if (mark.Parent() != pip) mark.SetParent(pip, Keep::Local);
}

}

void CharacterUpgradeProgressBar::OnEnable() {
    using Self = CharacterUpgradeProgressBar;
    EventDispatch::RegisterInterest("PowerUpLeveledUp", this, &Self::Event_PowerUpLeveledUp);
    EventDispatch::RegisterInterest("OnStorePurchaseCompleted", this, &Self::Event_OnStorePurchaseCompleted);
}

// If the player leaves the page during a purchase, stops waiting for the purchase.
void CharacterUpgradeProgressBar::OnDisable() {
    EventDispatch::UnregisterAllInterest(this);
    // This also lifts the screen block and removes the animated pip, which would otherwise outlast
    // the page.
    if (m_pendingUpgradePurchase) SetPending(false);
}

void CharacterUpgradeProgressBar::Initialise(std::string_view characterID, PowerUpType upgradeType) {
    m_step = UpgradeStep::Of(characterID, upgradeType);
    // RefreshPips uses maxLevel - 1 as an index, so it may run only if this holds. With 8 pips, a
    // maxLevel of 1 to 8 fits, while 0 and 9 hide the bar and let touches through.
    const bool fits = m_step.maxLevel > 0 && m_step.maxLevel <= std::ssize(m_pips);
    m_canvasGroup->SetAlpha(fits ? 1 : 0);
    m_canvasGroup->SetBlocksTouches(fits);
    if (!fits) return;
    RefreshPips();
    if (!m_showButton) return;
    RefreshButtonState();
    SetUpgradeBarActive(m_step.characterUnlocked);
}

void CharacterUpgradeProgressBar::RefreshPips() {
    // For example, with maxLevel 5 and level 2, backgrounds 0 to 4 and foregrounds 0 and 1 are on,
    // the star sits on pip 4 and the glow on pip 2.
    for (int pip = 0; pip < std::ssize(m_pips); ++pip) {
        m_pips[pip].BackgroundPip->SetActive(pip < m_step.maxLevel);
        m_pips[pip].ForegroundPip->SetActive(pip < m_step.level);
    }
    PutOn(*m_star, *m_pips[m_step.maxLevel - 1].BackgroundPip);
    // UpgradeStep::Of sets available only below the highest level, so level is a valid index here.
    if (m_step.available) PutOn(*m_glowingPip, *m_pips[m_step.level].BackgroundPip);
    m_glowingPip->SetActive(m_step.available && !m_pendingUpgradePurchase);
}

Vector3 CharacterUpgradeProgressBar::PipPosition(int index) const {
    // Lay out the row first, because pips that were just switched on or off may not be in their
    // final places yet.
    Layout::Now(*m_pipsRoot);
    // The clamp covers both ends: at level 0 the last filled pip would be -1 and becomes 0, and on
    // a full bar of 8 the next pip would be 8 and becomes 7.
    return m_pips[std::clamp(index, 0, int(m_pips.size()) - 1)].BackgroundPip->Position();
}

// Shows either the button that opens the upgrade page, or a shortcut that buys the upgrade at once, for rings or a
// video.
void CharacterUpgradeProgressBar::RefreshButtonState() {
    const bool showsPrice = m_step.rewarded || m_step.record.GetPaymentMethod() == PaymentMethod::Rings;
    // Any other payment method leaves the main button in place, which opens the page instead of
    // buying.
    const bool shortcut = m_step.available && showsPrice && m_shortcutPurchaseButton && ShortcutPurchasesEnabled();
    m_mainButton->GetObject().SetActive(!shortcut);
    m_mainButton->GetButtonState()->SetHighlight(m_step.available);
    if (!m_shortcutPurchaseButton) return;
    m_shortcutPurchaseButton->GetObject().SetActive(shortcut && !m_step.rewarded);
    m_videoPurchaseButton->GetObject().SetActive(shortcut && m_step.rewarded);
    m_shortcutPurchaseButtonLabel->SetText(LanguageUtils::FormatNumber(m_step.record.costGoldRings));
}

void CharacterUpgradeProgressBar::SetUpgradeBarActive(bool isActive) {
    m_icon->SetMaterial(isActive ? m_enabledMaterial : m_disabledMaterial);
    m_backgroundGradient->SetTopColor(isActive ? m_enabledTopColor : m_disabledTopColor);
    m_backgroundGradient->SetBottomColor(isActive ? m_enabledBottomColor : m_disabledBottomColor);
    m_mainButton->SetInteractable(isActive);
}

// Keeps the flag and the screen block in step, and removes an animated pip left from before,
// whether a purchase starts or ends.
void CharacterUpgradeProgressBar::SetPending(bool pending) {
    m_pendingUpgradePurchase = pending;
    if (const auto block = ScreenBlockController::Instance()) block->SetBlockingEnabled(pending);
    if (m_spawnedAnimatedPip) m_spawnedAnimatedPip->Destroy();
}

void CharacterUpgradeProgressBar::Action_RequestPurchaseUpgrade() {
    if (m_pendingUpgradePurchase) return;
    // Set this before the request, since the purchase may complete inside the call and the
    // handlers ignore events while nothing is pending.
    SetPending(true);
    if (!m_step.RequestPurchase()) SetPending(false);
}

void CharacterUpgradeProgressBar::Event_PowerUpLeveledUp(PowerUpType type) {
    if (!m_pendingUpgradePurchase || type != m_step.type) return;
    // Relies on m_step still holding the level from before the purchase, so that the rewards start
    // at the pip being bought and their amounts belong to that upgrade.
    const Vector3 pip = GetCurrentUnfilledPipPosition();
    m_step.AnimateRewards(pip, pip, pip);
}

void CharacterUpgradeProgressBar::Event_OnStorePurchaseCompleted(const StoreEntry* entry,
                                                                 StorePurchases::Result result) {
    // An animated pip means that the sequence is already running, and a second completion must not
    // start another.
    if (!m_pendingUpgradePurchase || m_spawnedAnimatedPip) return;
    if (result == StorePurchases::Result::Fail || entry != m_step.storeEntry) return SetPending(false);
    StartRoutine(AnimateUpgradeSequence());
}

Routine CharacterUpgradeProgressBar::AnimateUpgradeSequence() {
    // Read the new level first: going from 3 to 4, the last filled pip is now index 3, the one
    // that was unfilled before. The glow stays off because the purchase is still pending.
    Initialise(m_step.characterID, m_step.type);
    m_spawnedAnimatedPip = m_upgradeAnimatedPipPrefab->Copy(GetObject());
    m_spawnedAnimatedPip->SetPosition(GetCurrentFilledPipPosition());
    UISoundEffectManager::Play(m_sfxPipExplosion);

    const float duration = ExplosionSeconds(*m_spawnedAnimatedPip);
    // Runs until the effect has ended and the top bar has finished levelling up, whichever is
    // later. Time spent waiting for a dialog to close isn't added to elapsed.
    for (float elapsed = 0; elapsed < duration || IsLevelingUp(); elapsed += Clock::FrameTime()) {
        co_await NextFrame();
        if (!DialogStack::IsDialogShown()) continue;
        co_await Until([] { return !DialogStack::IsDialogShown(); });
        // The sequence isn't over yet, so make sure that input is blocked again once the dialog
        // has closed.
        ScreenBlockController::Instance()->SetBlockingEnabled(true);
    }
    // Clear the flag before the last refresh, or RefreshPips would keep the glow of the next pip
    // hidden.
    SetPending(false);
    Initialise(m_step.characterID, m_step.type);
}
