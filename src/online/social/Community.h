#pragma once
#include "core/systems/MonoSingleton.h"

// Signs the player in to the platform's game services, once the age is known. Lives in the global scene.
// Stand-in: the attempt ends after half a second, and nobody is signed in.
class Community : public MonoSingleton<Community> {
public:
    static bool AuthenticationCompleted() { return NotNull() && Instance()->m_authenticationCompleted; }
    static bool IsAuthenticated() { return false; }

protected:
    void OnStart() override;

private:
    void Event_AgeConfirmed();

    bool m_authenticationCompleted = false;

    DESCRIBE(Community, MonoSingleton<Community>)
};
