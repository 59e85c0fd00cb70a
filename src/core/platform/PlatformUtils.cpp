/*
 * Reads the package name from the device and clears the bundle cache, where a result that holds a
 * value counts as success.
 */
#include "core/platform/PlatformUtils.h"
#include "engine/assets/BundleCache.h"
#include "engine/device/Device.h"

namespace Quovell::PlatformUtils {

std::string GetActivePlatformBundleId() { return engine::Device::packageName(); }

bool ClearCache() { return engine::BundleCache::DropAll().has_value(); }
bool ClearCache(int expirationSeconds) { return engine::BundleCache::DropUnusedFor(expirationSeconds).has_value(); }

}
