#pragma once
#include "core/config/SystemConfigurationAsset.h"

// A switch for authoring tools; the game does not read it.
class QVAnalyticsConfigurationAsset : public SystemConfigurationAsset {
public:
    void Validate() override {}

    bool EnableEditorDataGeneration = true;

    DESCRIBE(QVAnalyticsConfigurationAsset, SystemConfigurationAsset, EnableEditorDataGeneration)
};
