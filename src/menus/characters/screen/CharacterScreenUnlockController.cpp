/*
 * Takes the player from a pending unlock to an unlocked character. EnterUnlockFlow prepares the
 * card and starts PlayFlow, a coroutine that plays the enter clip, waits for the tap, plays the
 * reveal for the character's rarity and then the exit clip. Event_ methods may perform the unlock
 * and notify listeners while a clip is still playing, so ExitUnlockFlow calls the same methods
 * again and relies on repeated calls being harmless.
 */
#include "menus/characters/screen/CharacterScreenUnlockController.h"
#include "common/ui/buttons/QVButton.h"
#include "common/ui/motion/QVShake.h"
#include "common/ui/sounds/UISoundEffectManager.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Clip.h"
#include "engine/particles/ParticleEffect.h"
#include "engine/sound/SoundClip.h"
#include "progress/characters/cards/CharacterCardFullSized.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/characters/cards/CharacterCardUISystem.h"
#include "shell/stacks/ScreenBlockController.h"

REGISTER_TYPE(CharacterScreenUnlockController);

void CharacterScreenUnlockController::EnterUnlockFlow(std::string characterID) {
    m_characterID = std::move(characterID);
    m_tapped = m_told = false;
    m_skipButton->SetActive(false);
    m_tapToRevealButton->SetEnabled(false);

    // The card of the previous run stays loaded after that flow closes, so it is returned here
    // before its reference is overwritten.
    CharacterCardUISystem::GiveBack(m_loadedCard);
    m_loadedCard = CharacterCardUISystem::Instance()
                       .SpawnAndScaleCardToParent(*m_cardRoot, m_characterID,
                                                  {CardType::LargeBasic, Characters::RarityOf(m_characterID)}, 0)
                       .As<CharacterCardFullSized>();
    m_loadedCard->SetButtonEnabled(false);
    m_cardShake->SetTarget(m_loadedCard->Root());

    GetObject().MoveLast();
    GetObject().SetActive(true);
    StartRoutine(PlayFlow());
}

Routine CharacterScreenUnlockController::PlayFlow() {
    co_await PerformAnimation("Enter", m_enterClip);
    m_tapToRevealButton->SetEnabled(true);
    co_await Until([this] { return m_tapped; });
    co_await PerformAnimation(GetReveal().trigger, GetReveal().clip);
    co_await PerformAnimation("Exit", m_exitClip);
    ExitUnlockFlow();
}

Routine CharacterScreenUnlockController::PerformAnimation(std::string trigger, Ref<Clip> clip) {
    // This local lives in the coroutine frame, so the screen stays blocked until the wait below
    // ends. PlayFlow holds no block between two animations, which is what lets the tap through.
    const ScreenBlockController::Block block;
    m_animator->SetTrigger(trigger);
    // The wait follows the length of the given clip, not the animator's state, so the trigger must
    // start that same clip.
    co_await Seconds(clip->Length());
}

void CharacterScreenUnlockController::Action_TapToReveal() {
    m_tapToRevealButton->SetEnabled(false);
    m_tapped = true;
}

void CharacterScreenUnlockController::Action_TapToSkip() {
    // A press that arrives after the overlay has closed must not notify the exit listeners a
    // second time.
    if (GetObject().Active()) ExitUnlockFlow();
}

// Closes this overlay. Also unlocks the character and notifies the listeners, in case the animation clip has not done
// so, for example because the player has pressed the skip button.
void CharacterScreenUnlockController::ExitUnlockFlow() {
    // The unlock is attempted before any listener is told, so listeners can look up the
    // character's new state.
    Event_UnlockCharacter();
    Event_TappedToUnlock();
    GetObject().SetActive(false);
    m_onFlowExit();
}

void CharacterScreenUnlockController::OnDisable() { GetObject().SetActive(false); }

const CharacterScreenUnlockController::Reveal& CharacterScreenUnlockController::GetReveal() const {
    switch (Characters::RarityOf(m_characterID)) {
    case CharacterCardRarity::Epic: return m_revealEpic;
    case CharacterCardRarity::Legendary: return m_revealLegendary;
    default: return m_revealCommonRare;
    }
}

void CharacterScreenUnlockController::Event_UnlockCharacter() {
    CharacterCardSystem& cards = CharacterCardSystem::Instance();
    if (!cards.UnlockWithCards(m_characterID)) return;
    m_loadedCard->SetQuantityCollected(cards.GetNumberOfCardsInPlayerInventory(m_characterID));
    m_loadedCard->RefreshCardElements(/*checkUpgrades=*/false);
}

void CharacterScreenUnlockController::Event_TappedToUnlock() {
    // The flag is set before the listeners run, so even a call made from inside a listener cannot
    // notify them twice.
    if (!std::exchange(m_told, true)) m_onTappedToUnlock();
}

void CharacterScreenUnlockController::Event_BeginCardShake() { m_cardShake->BeginShake(); }

void CharacterScreenUnlockController::Event_DisplayParticles() { GetReveal().particles->Play(); }

void CharacterScreenUnlockController::Event_CardSheen() { m_loadedCard->TriggerSheen(); }

void CharacterScreenUnlockController::Event_PlaySfxSwipeUp() { UISoundEffectManager::Play(m_sfxCardSwipeUp); }

void CharacterScreenUnlockController::Event_PlaySfxTapToReveal() { UISoundEffectManager::Play(GetReveal().sound); }

void CharacterScreenUnlockController::Event_PlaySfxCardRevealing() {
    UISoundEffectManager::Play(m_sfxCardRevealing);
    UISoundEffectManager::Play(m_sfxCardRevealingFanfare);
}
