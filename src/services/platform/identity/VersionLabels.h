#pragma once
#include "core/Engine.h"

namespace engine {
class Text;
}

// Shows a translated line such as "Version 1.0" in the Text of this object.
class VersionNumber : public Component {
protected:
    void OnStart() override;

private:
    void Refresh() const;

    DESCRIBE(VersionNumber, Component)
};

// Shows a translated line such as "Build 12" in a Text.
class BuildNumber : public Component {
public:
    void SetExperimentGroupId() const; // shows the player's experiment group below the build number

protected:
    void OnStart() override;

private:
    void Refresh() const;

    Ref<Text> m_textLabel;

    DESCRIBE(BuildNumber, Component, m_textLabel, SetExperimentGroupId)
};
