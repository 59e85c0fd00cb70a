#pragma once
#include "common/AppModes.h"
#include "core/Engine.h"

// Marks a part of a screen in which offers may be shown to the player. Does nothing itself.
class OfferRegion : public Component {
    DESCRIBE(OfferRegion, Component)
};

class OfferRegion_Manual : public OfferRegion {
    DESCRIBE(OfferRegion_Manual, OfferRegion)
};

class OfferRegion_Timed : public OfferRegion {
    DESCRIBE(OfferRegion_Timed, OfferRegion)
};

// Knows whether offers may be shown to the player: GetState() contains State::Valid in the menus, but not during a run
// or behind a loading screen.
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
