/*
 * Hands out the settings asset of each platform and creates it on first use, so callers get a
 * reference and needn't check for null.
 */
#include "core/platform/QVCoreConfigurationAsset.h"
#include "core/platform/AndroidConfigurationAsset.h"
#include "core/platform/AppleConfigurationAssets.h"

namespace Quovell {

REGISTER_TYPE(QVCoreConfigurationAsset);

// The new asset is stored in the Ref, so later calls return the same one.
template <class T> static T& MadeIfMissing(Ref<T>& asset) { return asset ? *asset : *(asset = Asset::Make<T>()); }

AndroidConfigurationAsset& QVCoreConfigurationAsset::AndroidConfig() {
    return MadeIfMissing(m_gradleConfigurationAsset);
}
iOSConfigurationAsset& QVCoreConfigurationAsset::iOSConfig() { return MadeIfMissing(m_iOSConfigurationAsset); }
MacOSConfigurationAsset& QVCoreConfigurationAsset::macOSConfig() { return MadeIfMissing(m_macOSConfigurationAsset); }

}
