#pragma once
#include "core/Engine.h"

class QVVideoButtonHelper;
class RingsDoublerButtonContent;

// Shows the RingsDoublerButtonContent of its object: it keeps the button usable or says why it is not, and answers the
// bindings of the widgets around it.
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

    Ref<QVVideoButtonHelper> m_videoButtonHelper; // authored

    Ref<RingsDoublerButtonContent> m_content;

    DESCRIBE(RingsDoublerButtonView, Component, m_videoButtonHelper, DoublerButtonActive, RingsWereCollected,
             ScoreMultiplier, ButtonMultiplier)
};
