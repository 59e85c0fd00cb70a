#include "progress/characters/cards/CharacterCardFullSized.h"
#include "common/localisation/LanguageUtils.h"
#include "common/localisation/StringTable.h"
#include "common/time/TimeValidation.h"
#include "common/ui/buttons/QVButton.h"
#include "common/ui/effects/Gradient.h"
#include "common/ui/motion/QVSheen.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/particles/ParticleEffect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "progress/characters/Carousel.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "services/tuning/CharacterSections.h"

REGISTER_TYPE(CharacterCardFullSized);

void CharacterCardFullSized::OnCreate() { m_button->RegisterOnClick(Bind<&CharacterCardFullSized::OnPressed>(this)); }

void CharacterCardFullSized::OnDisable() {
    CharacterCardImageLoader::OnDisable();
    m_characterImageLocked->SetSprite({});
}

// Shows the portrait in both images of the card: the normal one, and the silhouette of a locked character.
void CharacterCardFullSized::ShowPortrait(Ref<Sprite> portrait) {
    CharacterCardImageLoader::ShowPortrait(portrait);
    m_lockedPortraitPlace.Show(*m_characterImageLocked, portrait, GetCharacterImageLockedPositionOffset(),
                               GetCharacterImageScaleOverride());
}

void CharacterCardFullSized::RefreshCardElements(bool checkUpgrades) {
    CharacterCardImageLoader::RefreshCardElements(checkUpgrades);
    const int held = CharacterCardSystem::Instance().GetNumberOfCardsInPlayerInventory(CharacterID());
    const int cost = Characters::UnlockCostOf(CharacterID());
    RefreshActiveOutline();
    RefreshLimitedEditionSticker();
    RefreshQuantity(held, cost);
    SetLockedState(!m_characterUnlocked);
    UpdateProgressBarFill(held, cost);
    Reveal();
}

void CharacterCardFullSized::RefreshActiveOutline() {
    if (m_activeOutline) m_activeOutline->SetEnabled(CharacterID() == Carousel::FrontCharacterID());
}

void CharacterCardFullSized::RefreshLimitedEditionSticker() {
    const GameData_Character* character = GetGameDataCharacterAssigned();
    m_limitedTimeSticker->SetActive(character && character->limitedEdition);
}

void CharacterCardFullSized::RefreshQuantity(int held, int cost) {
    if (m_characterUnlocked) return m_quantityText->SetText("x" + LanguageUtils::FormatNumber(held));
    ShowProgressBar(held < cost);
    m_lockedQuantityText->SetText(LanguageUtils::FormatNumber(held) + "/" + LanguageUtils::FormatNumber(cost));
}

void CharacterCardFullSized::SetLockedState(bool isLocked) {
    for (const Ref<Object>& element : m_elementsHiddenWhenLocked) element->SetActive(!isLocked);
    for (const Ref<Object>& element : m_lockedElements) element->SetActive(isLocked);
    const BackgroundGradient& colours = isLocked ? m_lockedGradient : m_unlockedGradient;
    m_backgroundGradient->SetTopColor(colours.TopColor);
    m_backgroundGradient->SetBottomColor(colours.BottomColor);
}

void CharacterCardFullSized::UpdateProgressBarFill(int cardsOwned, int cardCost) {
    const float share = cardCost > 0 ? float(cardsOwned) / float(cardCost) : 0;
    m_progressBarFill->SetFill(share);
    // Place the glow at the end of the filled part of the bar.
    m_progressBarGlow->GetRectangle().SetAnchors({share, 0.5f}, {share, 0.5f});
    m_progressBarGlow->SetEnabled(share > 0);
    m_progressBarGlowSolid->SetEnabled(share > 0);
}

void CharacterCardFullSized::ShowProgressBar(bool shouldShow) {
    m_lockedQuantityText->SetEnabled(shouldShow);
    m_progressBarRoot->SetActive(shouldShow);
}

void CharacterCardFullSized::EnableQuantityPill(bool isEnabled) {
    MarkDirty();
    m_quantityPill->SetActive(isEnabled);
}

void CharacterCardFullSized::SetButtonEnabled(bool enabled) {
    m_button->SetEnabled(enabled);
    m_button->GetObject().Get<Graphic>().SetTakesTouches(enabled);
}

void CharacterCardFullSized::SetInternalScale(const Vector3& scale) {
    if (!m_originalInternalScale) m_originalInternalScale = m_internalRoot->GetObject().LocalScale();
    m_internalRoot->GetObject().SetLocalScale(scale);
}

void CharacterCardFullSized::ResetInternalScale() {
    if (m_originalInternalScale) SetInternalScale(*m_originalInternalScale);
}

void CharacterCardFullSized::TriggerSheen() {
    if (!m_sheen) return;
    m_sheen->StartSheen(/*activateFirst=*/true);
    for (const Ref<ParticleEffect>& sparkles : m_sheenParticles) sparkles->Play();
}

void CharacterCardFullSized::StopSheen() {
    if (m_sheen) m_sheen->StopSheen();
    for (const Ref<ParticleEffect>& sparkles : m_sheenParticles) sparkles->Stop();
}

Routine CharacterCardFullSized::UpdateLimitedTimer(DateTime endUtc) {
    const Finally hide([timer = m_limitedTimeTimer] {
        if (timer) timer->SetActive(false);
    });
    while (TimeValidation::GetCurrentTimeUtc() < endUtc) {
        const TimeSpan left = endUtc - TimeValidation::GetCurrentTimeUtc();
        m_limitedTimeTimer->SetActive(true);
        m_limitedTimeText->SetText(
            left.Days() > 0 ? StringTable::Format("TIME_INITIAL_DAYS_HOURS"_text, left.Days(), left.Hours())
                            : StringTable::Format("TIME_INITIAL_HOURS_MINUTES"_text, left.Hours(), left.Minutes()));
        co_await Seconds(EventTimerRefreshIntervalSeconds);
    }
}
