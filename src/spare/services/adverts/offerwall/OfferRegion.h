#pragma once
#include "common/AppModes.h"
#include "core/Engine.h"

// These mark the parts of a screen at which offers may be made.
class OfferRegion : public Component {
    DESCRIBE(OfferRegion, Component)
};

class OfferRegion_Manual : public OfferRegion {
    DESCRIBE(OfferRegion_Manual, OfferRegion)
};

class OfferRegion_Timed : public OfferRegion {
    DESCRIBE(OfferRegion_Timed, OfferRegion)
};

// Is valid in the menus, and never during a run or under a loading screen.
class OfferRegion_AppOpen : public Component {
public:
    FLAG_ENUMERATION(State, Active = 1, Valid = 2, Initialised = 4)

    State GetState() const { return m_state; }

protected:
    void OnStart() override;

private:
    void Event_StartGameState(AppMode mode);
    void Validate() { m_state |= State::Valid; }
    void Invalidate() { m_state &= ~State::Valid; }

    State m_state{};

    DESCRIBE(OfferRegion_AppOpen, Component)
};
