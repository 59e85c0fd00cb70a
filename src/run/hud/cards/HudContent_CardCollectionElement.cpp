#include "run/hud/cards/HudContent_CardCollectionElement.h"
#include "common/ui/motion/QVSlideAnimator.h"
#include "common/ui/timing/CanvasGroupFader.h"
#include "engine/ui/CanvasGroup.h"
#include "progress/characters/cards/CharacterCardImageLoader.h"
#include "progress/characters/cards/CharacterCardUISystem.h"

REGISTER_TYPE(HudContent_CardCollectionElement);

void HudContent_CardCollectionElement::Show(std::string_view characterID) {
    GetObject().SetActive(true);
    GetObject().MoveLast();
    m_canvasGroupFader->Target()->SetAlpha(1);
    m_loadedCard = CharacterCardUISystem::Instance().SpawnAndScaleCardToParent(
        *m_rootRectTransform, characterID, {CardType::Small, Characters::RarityOf(characterID)}, 0);
    StopRoutine(m_animation);
    m_animation = StartRoutine(SlideIn());
}

void HudContent_CardCollectionElement::Hide() {
    StopRoutine(m_animation);
    m_animation = StartRoutine(FadeAway());
}

void HudContent_CardCollectionElement::HideImmediate() {
    CharacterCardUISystem::GiveBack(m_loadedCard);
    StopRoutine(m_animation);
    GetObject().SetActive(false);
}

Routine HudContent_CardCollectionElement::SlideIn() {
    m_slideAnimator->SlideOn(/*stopExisting=*/true);
    co_await Until([this] { return !m_slideAnimator->IsSliding(); });
    m_onShowFinished();
}

Routine HudContent_CardCollectionElement::FadeAway() {
    m_canvasGroupFader->FadeOut();
    co_await Seconds(m_canvasGroupFader->TotalLength());
    HideImmediate();
}
