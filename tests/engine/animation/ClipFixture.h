/*
 * Gives the animation tests a small figure to move and a component whose fields, functions and
 * counters show what a clip has done. Clips are written as text, added to the figure as a player,
 * and advanced by frames of an exact length.
 */
#pragma once
#include "engine/animation/ClipPlayer.h"
#include "support/FlowText.h"
#include "support/WorldTest.h"

// A component whose fields and functions the test's clips use.
class Puppet : public engine::Component {
public:
    ENUMERATION(Mood, Calm, Wild)

    void Note(const std::string& text) {
        notes += text;
        // The handler runs after the text has been added, so it may stop, restart or destroy what
        // is playing.
        if (onNote) onNote();
    }
    void Count(int amount) { counted += amount; }

    engine::Colour colour = engine::Colours::white;
    float weight = 0;
    int frame = 0;
    Mood mood = Mood::Calm;
    std::string caption;

    std::string notes;
    std::function<void()> onNote;
    int counted = 0, timesTold = 0;

protected:
    void OnValuesWritten() override { ++timesTold; }

    DESCRIBE(Puppet, engine::Component, colour, weight, frame, mood, caption, Note, Count)
};

// Test fixture with an animated figure that has hips and two legs.
class ClipFixture : public WorldTest {
protected:
    engine::ClipPlayer& PlayerWith(std::string_view clips, std::string_view more = "") {
        // The extra fields stand before the clips and must end with a comma.
        return AddAuthored<engine::ClipPlayer>(m_figure, fmt::format("{{ {} clips: {{ {} }} }}", more, clips));
    }
    void Step(float seconds) {
        // The limit is raised because a long frame would otherwise be cut short, and several tests
        // use frames of seconds.
        engine::Clock::SetMaximumFrameTime(100);
        RunFrames(1, seconds);
    }
    float X() const { return m_figure.LocalPosition().x; }

    // The order counts: each object is made with its parent, which has to exist by then.
    engine::Object& m_figure = engine::Object::Make("Figure");
    engine::Object& m_hips = engine::Object::Make("Hips", m_figure);
    engine::Object& m_left = engine::Object::Make("LegLeft", m_hips);
    engine::Object& m_right = engine::Object::Make("LegRight", m_hips);
    Puppet& m_puppet = m_figure.Add<Puppet>();
};
