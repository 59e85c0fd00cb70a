/*
 * Connects the ring doubler's content to its button. The video helper gets two callbacks:
 * DoublerButtonActive decides whether a press is allowed, and WhyNot gives the text for a disabled
 * button. The other methods pass on values for display.
 */
#include "menus/store/videos/RingsDoublerButtonView.h"
#include "common/localisation/StringTable.h"
#include "menus/store/videos/RingsDoublerButtonContent.h"
#include "progress/wallets/RingStorage.h"
#include "services/adverts/QVVideoButtonHelper.h"

REGISTER_TYPE(RingsDoublerButtonView);

void RingsDoublerButtonView::OnCreate() {
    m_content = GetObject().Get<RingsDoublerButtonContent>();
    m_videoButtonHelper->SetCustomInteractEvaluation(Bind<&RingsDoublerButtonView::DoublerButtonActive>(this));
    m_videoButtonHelper->SetCustomDisabledText(&WhyNot);
}

bool RingsDoublerButtonView::DoublerButtonActive() const {
    return m_content && m_content->ButtonActive() && RewardedVideoAd::CanWatchAd();
}

bool RingsDoublerButtonView::RingsWereCollected() const { return RingStorage::RunBankedRings() > 0; }
std::string_view RingsDoublerButtonView::ScoreMultiplier() const { return m_content->ScoreMultiplier(); }
std::string_view RingsDoublerButtonView::ButtonMultiplier() const { return m_content->ButtonMultiplier(); }

// Doesn't look at the content. The text blames missing videos if the store is busy, the time isn't
// trusted or no ad is available; otherwise it says that the reward was claimed.
std::string RingsDoublerButtonView::WhyNot() {
    const bool couldWatch = RewardedVideoAd::CanWatchAd() && RewardedVideoAd::GetAdAvailable();
    return StringTable::GetString(couldWatch ? "GENERIC_TOOLTIP_REWARD_CLAIMED"_text
                                             : "GENERIC_TOOLTIP_NO_VIDEOS_AVAILABLE"_text);
}
