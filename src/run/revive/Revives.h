#pragma once
#include "core/Engine.h"

// The ways back for a runner who has died in the present run: once for free if he owns that, for star rings, dearer
// each time, or for a video. The tuning's GameData_Revive has the prices and limits. The GameOverState offers them and
// begins each run anew.
class Revives {
public:
    static Revives& OfRun() { return Shared<Revives>(); }

    bool RunReviveAvailable() const; // for the first death there always is
    bool ShouldFreeReviveShow() const;
    int CalculateReviveCost() const; // in star rings; below 1 where none is sold
    bool VideoOffered();
    static bool IsVideoReviveAvailable();

    void UseFree() { m_freeUsed = true; }
    void UsePaid() { ++m_priceIndex; }
    void UseVideo();
    bool VideoReviveUsed() const { return m_videoUsed; }
    void UpdateRunReviveAvailability(); // for the next death, once this revive has been counted

private:
    static bool VideoReviveAllowed();

    int m_priceIndex = 0;
    bool m_freeUsed = false, m_videoUsed = false;
    // Decided once for each death, for its conditions count how often they are asked.
    std::optional<bool> m_videoOffered;
};
