#pragma once
#include "core/pools/PrefabPool.h"

// On every pooled prop of the procedural scenery.
class ProceduralMesh : public Component {
public:
    Vector3 FinalScale{1}; // its full size, before its location's own scale

    DESCRIBE(ProceduralMesh, Component, FinalScale)
};

// The props of one kind. It never grows. A zone's pools stand on one object, which the ZoneAssets make.
class ProceduralMesh_Pool : public PrefabPool<ProceduralMesh> {
public:
    float FadeTimeSeconds() const { return m_fadeTimeSeconds; } // at 0 they come and go at once

private:
    float m_fadeTimeSeconds = 0;

    DESCRIBE(ProceduralMesh_Pool, Quovell::IPrefabPool, m_fadeTimeSeconds)
};
