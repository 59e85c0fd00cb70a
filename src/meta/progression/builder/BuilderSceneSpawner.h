#pragma once

// Loads the builder's scene of a zone.
// Stand-in: there is none to wait for.
class BuilderSceneSpawner {
public:
    static bool IsReady() { return true; }
};
