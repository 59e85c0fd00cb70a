#pragma once
#include "common/localisation/Languages.h"
#include "core/Engine.h"

// Gives a scene that is shown without the boot the game's packaged texts. It stands before all labels.
class StandaloneTexts : public Component {
protected:
    void OnCreate() override;

private:
    Languages m_language = Languages::EnglishUS;

    DESCRIBE(StandaloneTexts, Component, m_language)
};
