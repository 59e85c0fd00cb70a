#include "common/ui/effects/BetterOutline.h"
#include <cmath>

REGISTER_TYPE(BetterOutline);
DOWNLOADABLE(BetterOutline);

void BetterOutline::ModifyMesh(UiVertices& vertices) {
    if (!Active()) return;
    constexpr int mostCopies = 64; // limits m_vertexMultiplier, which a downloaded bundle can set to any value
    const std::size_t count = vertices.size();
    for (int i = 0; i < std::min(m_vertexMultiplier, mostCopies); ++i) {
        const float angle = (m_offsetScaler + i) * 2 * pi / m_vertexMultiplier;
        AddCopyBehind(vertices, count, Distance() * Vector2(std::sin(angle), std::cos(angle)));
    }
}
