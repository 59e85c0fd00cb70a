/*
 * Tests how SVG pictures become sprites, atlases and material textures. The fixture's Build writes
 * the sources, runs the real content builder on them and makes the result the current package, so
 * the tests load assets by name as a game would. PixelOf then looks up single pixels on the atlas
 * page. The last test packs plain pictures directly, without a package.
 */
#include "content/Builder.h"
#include "content/pictures/AtlasPages.h"
#include "engine/assets/Package.h"
#include "engine/graphics/assets/Material.h"
#include "engine/graphics/assets/SpriteAtlas.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "support/WorldTest.h"

using namespace engine;
using testing::ElementsAre, testing::HasSubstr;

namespace {

// Returns a picture of 40 × 20 units, of which only the upper left quarter is painted.
std::string Svg(std::string_view colour, std::string_view attributes = "") {
    return fmt::format(R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 20" {}>)"
                       R"(<rect width="20" height="10" fill="{}"/></svg>)",
                       attributes, colour);
}

// The share is measured from the lower left corner of the sprite, so {0.25f, 0.75f} lies in the
// painted upper left quarter. Values below 0 or above 1 reach past the sprite into the page around
// it. The offset counts four bytes per pixel.
Colour32 PixelOf(const Sprite& sprite, Vector2 share) {
    Texture& texture = *sprite.GetTexture();
    const glm::ivec2 pixel = (sprite.Area().Min() + sprite.Area().Size() * share) * texture.Size();
    const std::span bytes = texture.Bytes().subspan((pixel.y * texture.Width() + pixel.x) * 4);
    return {bytes[0], bytes[1], bytes[2], bytes[3]};
}

class PictureRecipesTest : public WorldTest {
protected:
    // The old world is gone before the builder runs, and a new one exists before the package is
    // set. Settings and bundles replace any that a test passes; the empty bundle "half" is there
    // for atlases that name it as their halfBundle.
    std::vector<std::string> Build(std::map<std::string, std::string> files) {
        files["settings.yaml"] = "tags: []";
        files["bundles.yaml"] = "bundles: [{ name: common, group: appload, holds: [.] }, { name: half, holds: [] }]";
        for (const auto& [path, text] : files) Files::Write(m_folder / ("content/" + path), text).value();
        m_world.reset();
        const std::vector<std::string> mistakes = content::Build(m_folder / "content", m_folder / "package");
        m_world.emplace();
        Folders::SetPackage(m_folder / "package");
        return mistakes;
    }

    TemporaryFolder m_folder;
};

TEST_F(PictureRecipesTest, TheSpritesOfAFolderShareAPageWhateverTheirNeighboursDo) {
    const std::vector<std::string> mistakes = Build({
        {"hud/broken.svg", Svg("red", "border='15'")},
        {"hud/heart.svg", Svg("red", "border='1 2 3 4' pivot='0 1' resolution='2'")},
        {"hud/leaf.svg", Svg("lime")},
        {"hud/misspelt.svg", Svg("$nocolour")},
        {"hud/stripes.svg", Svg("blue", "repeat='true'")},
        {"paint.yaml", "Material: { _MainTex: { texture: leaf, scale: [2, 3] } }"},
    });
    // Two of the pictures are faulty, yet the others must still arrive in the package, as the
    // checks below load them.
    EXPECT_THAT(mistakes, ElementsAre(HasSubstr("broken.svg"), HasSubstr("misspelt.svg:1")));

    const Sprite &heart = *Package::Load<Sprite>("heart"), &leaf = *Package::Load<Sprite>("leaf");
    EXPECT_EQ(heart.GetTexture(), leaf.GetTexture());
    // The size stays in the units of the viewBox, although the heart asks for a resolution of 2.
    EXPECT_EQ(heart.Size(), Vector2(40, 20));
    EXPECT_EQ(heart.Pivot(), Vector2(0, 1));
    EXPECT_EQ(heart.Border(), Vector4(1, 2, 3, 4));
    EXPECT_EQ(PixelOf(heart, {0.25f, 0.75f}), (Colour32{255, 0, 0, 255}));
    // On a sprite of 40 × 20 pixels this is 2 pixels to the left of it and 2 above, where its edge
    // colour must continue, so that filtering does not mix in a neighbour.
    EXPECT_EQ(PixelOf(leaf, {-0.05f, 1.1f}), (Colour32{0, 255, 0, 255})) << "its edge frames it";
    EXPECT_EQ(PixelOf(leaf, {0.75f, 0.25f}), (Colour32{0, 255, 0, 0})) << "what is transparent is not black";

    EXPECT_TRUE(Package::Load<Sprite>("stripes")->GetTexture()->GetSampling().repeats);
    // The material gets the leaf as a texture of the picture's own size, not the page shared with
    // the heart.
    EXPECT_EQ(Package::Load<Material>("paint")->GetTexture()->Size(), Vector2(40, 20));
}

TEST_F(PictureRecipesTest, TheTwinOfAnAtlasHasHalfThePixelsAndTheSameSizes) {
    EXPECT_THAT(Build({{"store.yaml", "atlas: { folder: _store, halfBundle: half }"}, {"_store/gem.svg", Svg("blue")}}),
                ElementsAre());
    // Both atlases hold the gem at 40 × 20 units. Its width on the page is 40 pixels in the first
    // and 20 in the twin, and the same share finds the same colour in both.
    for (const auto& [name, pixels] : {std::pair("store", 40), {"store_half", 20}}) {
        const Sprite& gem = *Package::Load<SpriteAtlas>(name)->Find("gem");
        EXPECT_EQ(gem.Size(), Vector2(40, 20));
        EXPECT_NEAR(gem.Area().width * gem.GetTexture()->Width(), pixels, 0.01f);
        EXPECT_EQ(PixelOf(gem, {0.25f, 0.75f}), (Colour32{0, 0, 255, 255}));
    }
}

TEST(AtlasPages, WhatDoesNotFitGoesOnANewPage) {
    const auto atlas = content::AtlasPages::Pack(std::vector(5, Picture::Filled(1000, 1000)));
    ASSERT_EQ(atlas.pages.size(), 2u);
    // Compares each pair once. Areas may coincide as long as they are on different pages.
    for (std::size_t a = 0; a < 5; ++a)
        for (std::size_t b = 0; b < a; ++b)
            EXPECT_FALSE(atlas.places[a].page == atlas.places[b].page &&
                         atlas.places[a].area.Overlaps(atlas.places[b].area));
}

}
