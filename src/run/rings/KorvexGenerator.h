#pragma once

// Decides where star rings stand on the track.
// Stand-in: nowhere.
class KorvexGenerator {
public:
    static bool CanSpawnKorvex(float /*trackDistance*/) { return false; }
    static void KorvexSpawned(float /*trackDistance*/) {}
};
