#include "meta/characters/cards/HudContent_CardCollectionElement.h"
#include "common/ui/motion/QVSlideAnimator.h"
#include "common/ui/timing/CanvasGroupFader.h"
#include "meta/characters/CharacterCardImageLoader.h"
#include "meta/characters/CharacterCardUISystem.h"

REGISTER_TYPE(HudContent_CardCollectionElement);

void HudContent_CardCollectionElement::Show(std::string_view characterID) {
    m_loadedCard = CharacterCardUISystem::Instance().SpawnAndScaleCardToParent(
        *m_rootRectTransform, characterID, {CardType::Small, Characters::RarityOf(characterID)}, 0);
    StopRoutine(m_animation);
    m_animation = StartRoutine(SlideIn());
}

void HudContent_CardCollectionElement::Hide() {
    StopRoutine(m_animation);
    m_animation = StartRoutine(FadeAway());
}

// The card goes back first, or it would be destroyed along with this.
void HudContent_CardCollectionElement::HideImmediate() {
    CharacterCardUISystem::GiveBack(m_loadedCard);
    GetObject().Destroy();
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
