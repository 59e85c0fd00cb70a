#pragma once
#include "core/Engine.h"

// For a platform that delivers bundles on demand: the base of a component that hears of its troubles. The AssetManager
// may name one.
class AssetManagerNativeCallbackHandler : public Component {
public:
    virtual void ResourceRequestLowDiskSpaceNotification(const std::string& data) = 0;

    DESCRIBE(AssetManagerNativeCallbackHandler, Component)
};
