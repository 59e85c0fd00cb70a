#pragma once
#include "core/Engine.h"

// Small components by which scenes suit themselves to the device.

// Takes its object away on a device that lacks the feature.
class FeatureGuard : public Component {
protected:
    void OnStart() override;

private:
    std::string m_featureToGuard;

    DESCRIBE(FeatureGuard, Component, m_featureToGuard)
};

// Takes its object away where no keys steer the runner.
class KeyboardGuard : public Component {
protected:
    void OnCreate() override;

    DESCRIBE(KeyboardGuard, Component)
};
