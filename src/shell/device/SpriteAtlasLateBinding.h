#pragma once

#include "core/Engine.h"
#include "engine/graphics/assets/SpriteAtlas.h"
#include <string>
#include <string_view>

// Provides the sprite atlases that images request by a tag. Loads them from the bundle with full or half resolution, as
// suits the device. Lives in the global scene.
class SpriteAtlasLateBinding : public Component {
public:
    static constexpr std::string_view SpriteAtlasFullResolutionBundle = "spriteatlases",
                                      SpriteAtlasHalfResolutionBundle = "spriteatlases_half",
                                      SpriteAtlasHalfResolutionSuffix = "_half";

    static bool ShouldUseFulLResolutionAtlases();
    static std::string_view GetSpriteAtlasBundleName();
    static std::string GetAtlasName(std::string_view atlasTag);

protected:
    void OnCreate() override;

private:
    void RequestAtlas(const std::string& tag, SpriteAtlas::Answer answer);

    DESCRIBE(SpriteAtlasLateBinding, Component)
};
