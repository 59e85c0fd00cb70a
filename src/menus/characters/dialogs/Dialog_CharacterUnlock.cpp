#include "menus/characters/dialogs/Dialog_CharacterUnlock.h"
#include "common/audio/Audio.h"
#include "common/localisation/StringTable.h"
#include "engine/animation/Animator.h"
#include "engine/sound/SoundClip.h"
#include "engine/ui/Text.h"
#include "progress/characters/CharacterContentManager.h"
#include "shell/stacks/BackButtonHandler.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(Dialog_CharacterUnlock);

void Dialog_CharacterUnlock::DelayShow(bool delayed) {
    Delay& delay = Shared<Delay>();
    delay.delayed = delayed;
    if (delayed || !delay.held) return;
    DialogStack::Instance()->SetBackgroundNeeded(true);
    std::exchange(delay.held, {})->Present();
}

void Dialog_CharacterUnlock::AfterShow(const std::any& parameters) {
    m_parameters = std::any_cast<CharacterUnlockParameters>(parameters);
    if (!ShowDelayed()) return Present();
    Shared<Delay>().held = this;
    DialogStack::Instance()->SetBackgroundNeeded(false);
}

void Dialog_CharacterUnlock::Present() {
    m_content->SetActive(true);
    VisualContentLoader::RequestedVisualData portrait;
    portrait.visualType = VisualContentLoader::VisualTypes::FullCharacterImage;
    portrait.characterID = m_parameters.CharacterID;
    m_visualContentLoader.PlaceVisual(*m_characterImageRoot, portrait, /*showQuantity=*/false);

    const std::string name = CharacterContentManager::GetLocalisedName(m_parameters.CharacterID);
    const StateTexts& texts = m_textStates.at(int(m_parameters.UnlockState));
    m_characterName->SetText(name);
    m_ribbonCanvas->SetActive(texts.ribbon != Strings::NONE);
    m_ribbonText->SetText(StringTable::GetString(texts.ribbon));
    m_congratulationsText->SetText(StringTable::GetString(texts.congratulations));
    m_bodyText->SetText(StringTable::Format(texts.body, name));

    Audio::PlayClip(m_characterUnlockSfx, /*loop=*/false);
    Audio::PlayClip(m_fireworksSfx, m_loopFireworksSfx);
}

void Dialog_CharacterUnlock::AfterHide() {
    Shared<Delay>().held = {};
    m_visualContentLoader.Unload();
    m_content->SetActive(false);
    if (m_loopFireworksSfx) Audio::Stop(m_fireworksSfx);
}

// Starts the outro animation, which closes the dialog at its end.
bool Dialog_CharacterUnlock::OnBackButton() {
    if (m_content->Active() && m_dialogAnimator->NormalisedTime() >= 1) m_dialogAnimator->SetTrigger(OutroTriggerName);
    return BackButtonHandler::BackButtonProcessed;
}
