#pragma once
#include "core/Engine.h"

// The ways to revive the runner in this run: a free revive if the player owns one, star rings, or a video. Prices and
// limits are in GameData_Revive.
class Revives {
public:
    static Revives& OfRun() { return Shared<Revives>(); }

    bool RunReviveAvailable() const; // true if any way to revive is left; always true for the first death
    bool ShouldFreeReviveShow() const;
    int CalculateReviveCost() const; // in star rings; 0 if star rings can't pay for the next revive
    bool VideoOffered();
    static bool IsVideoReviveAvailable();

    void UseFree() { m_freeUsed = true; }
    void UsePaid() { ++m_priceIndex; }
    void UseVideo();
    bool VideoReviveUsed() const { return m_videoUsed; }
    // Decides whether a video can pay for the next revive. Call this after each revive, when the statistics have
    // counted it.
    void UpdateRunReviveAvailability();

    // The number of Respawn power-ups that the next revive takes.
    int RevivesRequired() const { return m_revivesRequired; }
    void SetRevivesRequired(int count) { m_revivesRequired = count; }

private:
    static bool VideoReviveAllowed();

    int m_priceIndex = 0, m_revivesRequired = 0;
    bool m_freeUsed = false, m_videoUsed = false;
    // Whether a video can pay for the next revive. Stored because some conditions count how often they are checked, so
    // a second check could give another result.
    std::optional<bool> m_videoOffered;
};
