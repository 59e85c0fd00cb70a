/*
 * Stores two separate tables of fallback fonts: one is divided by language, the other holds a
 * single list per font. The fallbacks are kept as path strings, while the font they belong to is a
 * direct reference.
 */
#pragma once
#include "common/localisation/Languages.h"
#include "core/Engine.h"
#include "engine/ui/text/Font.h"

// Lists the fallback fonts for each font and language. Only for tools: in the game, each Font has its own list.
class FontAssetLanguageFallbackData : public Asset {
public:
    // The fallback paths for one language. A new entry starts as American English.
    struct FontAssetFallbackPairing {
        Languages language = Languages::EnglishUS;
        std::vector<std::string> pathToFallBackFonts;

        DESCRIBE(FontAssetFallbackPairing, void, language, pathToFallBackFonts)
    };
    struct FontAssetAndFallBacks {
        Ref<Font> fontAsset;
        std::vector<FontAssetFallbackPairing> fallbackCollection;

        DESCRIBE(FontAssetAndFallBacks, void, fontAsset, fallbackCollection)
    };
    // Has no language field, so its paths aren't tied to one.
    struct AllLanguageFallBacks {
        Ref<Font> fontAsset;
        std::vector<std::string> pathToFallBackFonts;

        DESCRIBE(AllLanguageFallBacks, void, fontAsset, pathToFallBackFonts)
    };

    // The span refers to the asset's own vector, so it must not outlive the asset.
    std::span<const FontAssetAndFallBacks> FontAssetsAndFallBackCollection() const {
        return m_fontAssetsAndFallBackCollection;
    }
    std::span<const AllLanguageFallBacks> AllLanguageFallBacksCollection() const { return m_allLanguageFallBacks; }

private:
    std::vector<FontAssetAndFallBacks> m_fontAssetsAndFallBackCollection;
    std::vector<AllLanguageFallBacks> m_allLanguageFallBacks;

    DESCRIBE(FontAssetLanguageFallbackData, Asset, m_fontAssetsAndFallBackCollection, m_allLanguageFallBacks)
};
