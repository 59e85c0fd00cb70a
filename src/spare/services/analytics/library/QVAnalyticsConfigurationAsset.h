#pragma once
#include "core/config/SystemConfigurationAsset.h"

// Holds a setting for authoring tools. The game doesn't read it.
class QVAnalyticsConfigurationAsset : public SystemConfigurationAsset {
public:
    void Validate() override {}

    bool EnableEditorDataGeneration = true;

    DESCRIBE(QVAnalyticsConfigurationAsset, SystemConfigurationAsset, EnableEditorDataGeneration)
};
