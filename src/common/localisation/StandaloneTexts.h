#pragma once
#include "common/localisation/Languages.h"
#include "core/Engine.h"

// Loads the game's texts if its scene is opened alone, without the boot scene. In the scene, this component must come
// before all labels.
class StandaloneTexts : public Component {
protected:
    void OnCreate() override;

private:
    Languages m_language = Languages::EnglishUS;

    DESCRIBE(StandaloneTexts, Component, m_language)
};
