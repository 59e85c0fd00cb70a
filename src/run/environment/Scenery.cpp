#include "run/environment/Scenery.h"

namespace {

struct RandomValue {
    float x, z;
    int meshIndex;
    float angleDeg;
};

constexpr RandomValue randomValues[] = {
    {-1.1f, -1.1f, 0, 0},  {4.4f, 1.4f, 2, 90},    {-1.3f, 3.5f, 1, 180},  {2.4f, -0.4f, 0, 270},
    {1.0f, 1.9f, 2, 180},  {4.78f, 3.2f, 0, 90},   {-1.2f, -0.9f, 2, 0},   {-0.7f, 5.0f, 1, 90},
    {-3.9f, 1.9f, 2, 180}, {2.2f, -2.29f, 1, 270}, {-3.1f, 1.59f, 0, 180}, {1.2f, -2.39f, 1, 90},
};

}

Scenery::Placement Scenery::Place(int index, Vector3 centre) const {
    const int column = int(std::lround(centre.x / m_distanceApart)) + index % m_numObjectsSide;
    const int row = int(std::lround(centre.z / m_distanceApart)) + index / m_numObjectsSide;
    const RandomValue& chance = randomValues[(3 * std::abs(column) + std::abs(row)) % std::size(randomValues)];

    const Vector2 cells =
        Vector2(column, row) - (m_numObjectsSide - 1) / 2.0f + Vector2(chance.x, chance.z) * m_scaleLocalOffset;
    const Vector3 position = Vector3(cells.x * m_distanceApart, centre.y, cells.y * m_distanceApart) + m_positionOffset;
    const float reach = m_distanceApart * m_numObjectsSide / 2;
    const float fading = SquaredLength(Vector2(position.x - centre.x, position.z - centre.z)) / (reach * reach);
    return {.meshIndex = chance.meshIndex,
            .position = position,
            .rotation = FromEuler(-90, m_doRandomRotation ? chance.angleDeg : 0, 0),
            .opacity = m_hasFogEffect ? Clamp01(1 - fading) : 1};
}
