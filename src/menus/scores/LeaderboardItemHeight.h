#pragma once

#include "core/Engine.h"

namespace engine {
class LayoutElement;
}

// On a list, or above it: the height that its rows take in place of their own.
class LeaderboardItemHeightController : public Component {
public:
    std::optional<float> ItemHeight() const {
        return m_overrideItemHeight ? std::optional(m_leaderboardItemHeight) : std::nullopt;
    }

private:
    // Authored
    float m_leaderboardItemHeight = 210;
    bool m_overrideItemHeight = false;

    DESCRIBE(LeaderboardItemHeightController, Component, m_leaderboardItemHeight, m_overrideItemHeight)
};

// On a row: it asks the nearest controller for its height.
class LeaderboardItemHeight : public Component {
protected:
    void OnEnable() override;

private:
    Ref<LayoutElement> m_layoutElement; // authored; else that of its object

    DESCRIBE(LeaderboardItemHeight, Component, m_layoutElement)
};
