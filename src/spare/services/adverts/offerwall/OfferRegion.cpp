/*
 * Follows the game's events to keep the flags of OfferRegion_AppOpen up to date. No flag is set at
 * first. Reaching the menu sets all three, and after that the other events switch only
 * State::Valid off and on.
 */
#include "spare/services/adverts/offerwall/OfferRegion.h"
#include "common/events/EventDispatch.h"

REGISTER_TYPE(OfferRegion);
REGISTER_TYPE(OfferRegion_Manual);
REGISTER_TYPE(OfferRegion_Timed);
REGISTER_TYPE(OfferRegion_AppOpen);

void OfferRegion_AppOpen::OnStart() {
    EventDispatch::RegisterInterest("StartGameState", this, &OfferRegion_AppOpen::Event_StartGameState);
    EventDispatch::RegisterInterest("OnNewGameAboutToStart", this, &OfferRegion_AppOpen::Invalidate);
    EventDispatch::RegisterInterest("OnTransitionStarted", this, &OfferRegion_AppOpen::Invalidate);
    EventDispatch::RegisterInterest("OnGameFinished", this, &OfferRegion_AppOpen::Validate);
}

void OfferRegion_AppOpen::Event_StartGameState(AppMode mode) {
    // Replaces the whole state. Other modes leave it as it was.
    if (mode == AppMode::Menu) m_state = State::Active | State::Valid | State::Initialised;
}
