#pragma once

#include "core/Engine.h"
#include "spare/common/ui/loaders/SharingIconManager.h"

namespace engine {
class Image;
}

// Shows the icon of a sharing service on an image. The default is the platform's own service. Hides the image if there
// is no icon.
class SharingIconController : public Component {
public:
    Ref<Sprite> GetServiceIcon(SharingIconManager::SharingService service) const;
    void SetCustomSharingServiceIcon(SharingIconManager::SharingService service);

protected:
    void OnEnable() override { UpdateImage(); }

private:
    void UpdateImage();

    Ref<Image> m_targetImage; // if empty, the image on this component's object
    bool m_useLargeImage = false;

    SharingIconManager::SharingService m_service = SharingIconManager::SharingService::PlatformSpecific;

    DESCRIBE(SharingIconController, Component, m_targetImage, m_useLargeImage, SetCustomSharingServiceIcon)
};
