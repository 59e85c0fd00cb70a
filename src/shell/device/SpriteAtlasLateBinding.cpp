#include "shell/device/SpriteAtlasLateBinding.h"
#include "common/bundles/AssetManager.h"
#include "shell/device/FeatureSupport.h"

REGISTER_TYPE(SpriteAtlasLateBinding);

bool SpriteAtlasLateBinding::ShouldUseFulLResolutionAtlases() {
    return FeatureSupport::IsSupported("Full Resolution Atlases");
}

std::string_view SpriteAtlasLateBinding::GetSpriteAtlasBundleName() {
    return ShouldUseFulLResolutionAtlases() ? SpriteAtlasFullResolutionBundle : SpriteAtlasHalfResolutionBundle;
}

std::string SpriteAtlasLateBinding::GetAtlasName(std::string_view atlasTag) {
    return fmt::format("{}{}", atlasTag, ShouldUseFulLResolutionAtlases() ? "" : SpriteAtlasHalfResolutionSuffix);
}

void SpriteAtlasLateBinding::OnCreate() {
    SpriteAtlas::OnRequest().Add(Bind<&SpriteAtlasLateBinding::RequestAtlas>(this));
}

// Answers null if the atlas's bundle can't be loaded. The same atlas is then never requested again.
void SpriteAtlasLateBinding::RequestAtlas(const std::string& tag, SpriteAtlas::Answer answer) {
    const std::string_view bundle = GetSpriteAtlasBundleName();
    const auto answerFromBundle = [bundle, name = GetAtlasName(tag), answer](bool isLoaded) {
        answer(isLoaded ? AssetManager::Instance()->LoadAsset<SpriteAtlas>(name, bundle) : nullptr);
    };
    if (AssetManager::Instance()->IsBundleLoaded(bundle)) answerFromBundle(true);
    else AssetManager::Instance()->LoadBundle(bundle, false, false, {}, answerFromBundle);
}
