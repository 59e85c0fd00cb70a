#pragma once

#include "core/Engine.h"
#include "spare/common/ui/loaders/SharingIconManager.h"

namespace engine {
class Image;
}

// Shows the icon of a service, at first that of the platform's own. Without an icon it hides the image.
class SharingIconController : public Component {
public:
    Ref<Sprite> GetServiceIcon(SharingIconManager::SharingService service) const;
    void SetCustomSharingServiceIcon(SharingIconManager::SharingService service);

protected:
    void OnEnable() override { UpdateImage(); }

private:
    void UpdateImage();

    // Authored
    Ref<Image> m_targetImage; // else that of its object
    bool m_useLargeImage = false;

    SharingIconManager::SharingService m_service = SharingIconManager::SharingService::PlatformSpecific;

    DESCRIBE(SharingIconController, Component, m_targetImage, m_useLargeImage, SetCustomSharingServiceIcon)
};
