#pragma once
#include "core/Engine.h"

// Base class for a component that is notified when the device has too little disk space to download a bundle.
class AssetManagerNativeCallbackHandler : public Component {
public:
    virtual void ResourceRequestLowDiskSpaceNotification(const std::string& data) = 0;

    DESCRIBE(AssetManagerNativeCallbackHandler, Component)
};
