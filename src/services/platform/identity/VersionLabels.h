#pragma once
#include "core/Engine.h"

namespace engine {
class Text;
}

// Writes the game's version into the label of its object, in the player's language.
class VersionNumber : public Component {
protected:
    void OnStart() override;

private:
    void Refresh() const;

    DESCRIBE(VersionNumber, Component)
};

// The same for the number of the build.
class BuildNumber : public Component {
public:
    void SetExperimentGroupId() const; // adds a line, if the player is in one

protected:
    void OnStart() override;

private:
    void Refresh() const;

    Ref<Text> m_textLabel; // authored

    DESCRIBE(BuildNumber, Component, m_textLabel, SetExperimentGroupId)
};
