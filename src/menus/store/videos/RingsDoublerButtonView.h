#pragma once
#include "core/Engine.h"

class QVVideoButtonHelper;
class RingsDoublerButtonContent;

// The button that doubles the rings of the last run if the player watches a video. Needs a RingsDoublerButtonContent on
// the same object.
class RingsDoublerButtonView : public Component {
public:
    bool DoublerButtonActive() const;
    bool RingsWereCollected() const;
    std::string_view ScoreMultiplier() const;
    std::string_view ButtonMultiplier() const;

protected:
    void OnCreate() override;

private:
    static std::string WhyNot();

    Ref<QVVideoButtonHelper> m_videoButtonHelper;

    Ref<RingsDoublerButtonContent> m_content;

    DESCRIBE(RingsDoublerButtonView, Component, m_videoButtonHelper, DoublerButtonActive, RingsWereCollected,
             ScoreMultiplier, ButtonMultiplier)
};
