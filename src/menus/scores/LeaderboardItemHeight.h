#pragma once

#include "core/Engine.h"

namespace engine {
class LayoutElement;
}

// Overrides the height of all rows in a list. Lives on the list's object or on one of its parents.
class LeaderboardItemHeightController : public Component {
public:
    std::optional<float> ItemHeight() const {
        return m_overrideItemHeight ? std::optional(m_leaderboardItemHeight) : std::nullopt;
    }

private:
    float m_leaderboardItemHeight = 210;
    bool m_overrideItemHeight = false;

    DESCRIBE(LeaderboardItemHeightController, Component, m_leaderboardItemHeight, m_overrideItemHeight)
};

// Gives its row the height that is set in the LeaderboardItemHeightController of the list.
class LeaderboardItemHeight : public Component {
protected:
    void OnEnable() override;

private:
    Ref<LayoutElement> m_layoutElement; // if null, the one on the same object is used

    DESCRIBE(LeaderboardItemHeight, Component, m_layoutElement)
};
