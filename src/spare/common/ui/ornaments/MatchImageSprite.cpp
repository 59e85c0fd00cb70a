/*
 * Copies the sprite on enabling, and again whenever the watched image raises OnMarked, until the
 * component is disabled.
 */
#include "spare/common/ui/ornaments/MatchImageSprite.h"
#include "engine/ui/Image.h"

REGISTER_TYPE(MatchImageSprite);

void MatchImageSprite::OnEnable() {
    if (!m_imageToMatch) return;
    m_imageToMatch->OnMarked().Add(Bind<&MatchImageSprite::Match>(this));
    Match();
}

void MatchImageSprite::OnDisable() {
    if (m_imageToMatch) m_imageToMatch->OnMarked().Remove(Bind<&MatchImageSprite::Match>(this));
}

void MatchImageSprite::Match() {
    // OnEnable has checked m_imageToMatch before it subscribes and calls this.
    if (m_imageToUpdate) m_imageToUpdate->SetSprite(m_imageToMatch->GetSprite());
}
