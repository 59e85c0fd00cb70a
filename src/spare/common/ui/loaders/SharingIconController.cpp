/*
 * Gets the icon for m_service from the SharingIconManager and puts it on the image, both on
 * enabling and when another service is set.
 */
#include "spare/common/ui/loaders/SharingIconController.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/ui/Image.h"

REGISTER_TYPE(SharingIconController);

Ref<Sprite> SharingIconController::GetServiceIcon(SharingIconManager::SharingService service) const {
    const Ref<SharingIconManager> icons = SharingIconManager::Instance();
    // Without a manager, or for None, the empty result makes UpdateImage hide the image instead of
    // showing the manager's fallback icon.
    if (!icons || service == SharingIconManager::SharingService::None) return {};
    return m_useLargeImage ? icons->ReturnLargeSharingServiceIcon(service)
                           : icons->ReturnSmallSharingServiceIcon(service);
}

void SharingIconController::SetCustomSharingServiceIcon(SharingIconManager::SharingService service) {
    m_service = service;
    UpdateImage();
}

void SharingIconController::UpdateImage() {
    const Ref<Image> image = m_targetImage ? m_targetImage : GetObject().Find<Image>();
    if (!image) return;
    const Ref<Sprite> icon = GetServiceIcon(m_service);
    // Deactivates the image's whole object. An image that is already inactive doesn't receive a
    // new sprite.
    if (!icon) image->GetObject().SetActive(false);
    else if (image->GetObject().Active()) image->SetSprite(icon);
}
