#pragma once
#include "core/pools/PrefabPool.h"

// Marks a prop of the procedural scenery, and stores its size.
class ProceduralMesh : public Component {
public:
    Vector3 FinalScale{1}; // the prop's own scale; despite its name, still multiplied by the scale of the MeshLocation

    DESCRIBE(ProceduralMesh, Component, FinalScale)
};

// The pool for one kind of prop, with a fixed number of props. All pools of a zone are on one object, which the
// ZoneAssets create.
class ProceduralMesh_Pool : public PrefabPool<ProceduralMesh> {
public:
    float FadeTimeSeconds() const { return m_fadeTimeSeconds; } // if 0, props appear and disappear at once

private:
    float m_fadeTimeSeconds = 0;

    DESCRIBE(ProceduralMesh_Pool, Quovell::IPrefabPool, m_fadeTimeSeconds)
};
