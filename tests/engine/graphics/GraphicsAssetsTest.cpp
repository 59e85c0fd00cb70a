/*
 * Takes pictures, textures, meshes, materials and sprite atlases through loading, changing and
 * destruction. Valid data must survive the way into its stored form and back, and damaged data
 * must be refused or reported. The last tests are about ownership: who holds a copied material,
 * and when an atlas has to be requested anew.
 */
#include "engine/graphics/Shapes.h"
#include "engine/graphics/assets/SpriteAtlas.h"
#include "support/ExpectedErrors.h"
#include "support/WorldTest.h"
#include <cstdio>
#include <jpeglib.h>

using namespace engine;

namespace {

using GraphicsAssetsTest = WorldTest;

// Returns a picture that is red in the lower half and blue in the upper half.
Picture TwoBands() {
    Picture picture = Picture::Filled(16, 32, {0, 0, 255, 255});
    // Rows start at the bottom, so the first 16 rows of 16 pixels are the lower half. The alpha of
    // 128 lets the tests tell whether a texture becomes opaque.
    std::fill_n(picture.pixels.begin(), 16 * 16, Colour32{255, 0, 0, 128});
    return picture;
}

std::string ToJpeg(Picture picture) {
    jpeg_error_mgr errors;
    // The library reports errors through this, so it must be set before the compressor is created.
    jpeg_compress_struct file{.err = jpeg_std_error(&errors)};
    jpeg_create_compress(&file);
    unsigned char* bytes = nullptr;
    unsigned long size = 0;
    // With a null pointer and size 0, the library allocates the buffer itself and leaves it to the
    // caller to free.
    jpeg_mem_dest(&file, &bytes, &size);
    file.image_width = picture.width;
    file.image_height = picture.height;
    file.input_components = 4;
    file.in_color_space = JCS_EXT_RGBA;
    // Must come after the colour space is set, because the defaults depend on it.
    jpeg_set_defaults(&file);
    jpeg_start_compress(&file, TRUE);
    // JPEG wants the top row first, while a picture begins with the bottom one.
    for (int y = picture.height - 1; y >= 0; --y) {
        JSAMPROW row = &picture.At(0, y).r;
        jpeg_write_scanlines(&file, &row, 1);
    }
    jpeg_finish_compress(&file);
    jpeg_destroy_compress(&file);
    // Destroying the compressor does not free the buffer. This owner does, also if copying it into
    // the string throws.
    const std::unique_ptr<unsigned char, decltype(&std::free)> owned(bytes, &std::free);
    return {bytes, bytes + size};
}

TEST_F(GraphicsAssetsTest, PictureFilesBecomeOpaqueTexturesOrFail) {
    EXPECT_EQ(Picture::Decode(TwoBands().ToPng()).value().pixels, TwoBands().pixels);
    for (const std::string& file : {TwoBands().ToPng(), ToJpeg(TwoBands())}) {
        const Ref<Texture> texture = Texture::Decode(file).value();
        EXPECT_EQ(texture->Size(), Vector2(16, 32));
        using testing::Gt, testing::Lt;
        // This is the lower left pixel. JPEG changes colours slightly, hence the bounds, but alpha
        // must be exactly 255.
        EXPECT_THAT(texture->Bytes().first(4), testing::ElementsAre(Gt(240), Lt(15), Lt(15), 255));
        // The beginning of the file is still valid here, so the decoder has to notice the missing
        // end.
        EXPECT_FALSE(Texture::Decode(file.substr(0, file.size() - 24)));
    }
    EXPECT_FALSE(Texture::Decode("<html>Not found</html>"));
    EXPECT_FALSE(Texture::Decode(Picture::Filled(Picture::largestSide + 1, 1).ToPng()));
    EXPECT_FALSE(Texture::FromBytes(2, 2, "too few"));
}

TEST_F(GraphicsAssetsTest, ATextureThatFreesItsBytesLosesNothing) {
    Texture& texture = Asset::Make<Texture>();
    Loader().LoadFields(texture, Texture::ToAuthored(TwoBands(), {.repeats = false}));
    // The first round reads the loaded picture back after freeing. The write then changes the
    // pixel to 7, and the second round shows that freeing keeps such a change too.
    for (const std::uint8_t red : {255, 7}) {
        EXPECT_EQ(texture.Bytes().front(), red);
        texture.FreeBytes();
        EXPECT_EQ(texture.Bytes().front(), red);
        texture.Write(0, 0, 1, 1, std::array<std::uint8_t, 4>{7, 7, 7, 7});
    }

    Texture& damaged = Asset::Make<Texture>();
    Loader().LoadFields(damaged, Authored::Map({Authored::Text("no picture", "packed")}));
    const ExpectedErrors errors;
    // The broken text is noticed when the bytes are needed. The texture then reports one error and
    // makes do with four bytes.
    EXPECT_THAT(damaged.Bytes(), testing::SizeIs(4));
    EXPECT_THAT(errors.Texts(), testing::SizeIs(1));
}

TEST_F(GraphicsAssetsTest, AMeshSurvivesPackingUnlessItsPartsDisagree) {
    MeshData data = Mesh::Quad().Data();
    data.subMeshes = {{0, 3}, {3, 3}};
    data.bones = {{"Hip", Matrix(2)}};
    data.influences.resize(4);
    Loader loader;
    Mesh& mesh = Asset::Make<Mesh>();
    loader.LoadFields(mesh, ToAuthored(data));
    ASSERT_TRUE(loader.Outcome()) << loader.Outcome().error();
    EXPECT_EQ(mesh.GetBounds().Size(), Vector3(1, 1, 0));
    EXPECT_EQ(mesh.SubMesh(1), (IndexRange{3, 3}));
    EXPECT_EQ(mesh.Data().bones.at(0).bindPose, Matrix(2));

    // The quad has 4 vertices, 6 indices and 1 bone. In turn: index 4 is one too high, a sub-mesh
    // from 3 with 6 indices ends at 9, bone 1 does not exist, and a vertex lacks its influence.
    void (*const faults[])(MeshData&) = {
        [](MeshData& broken) { broken.indices[2] = 4; },
        [](MeshData& broken) { broken.subMeshes[1].count = 6; },
        [](MeshData& broken) { broken.influences[0].bones[3] = 1; },
        [](MeshData& broken) { broken.influences.pop_back(); },
    };
    for (const auto fault : faults) {
        MeshData broken = data;
        fault(broken);
        Loader refusing;
        refusing.LoadFields(mesh, ToAuthored(broken));
        EXPECT_FALSE(refusing.Outcome());
    }
}

TEST_F(GraphicsAssetsTest, AMaterialTakesOnlyThePropertiesOfItsShader) {
    Loader loader;
    Material& material = Asset::Make<Material>();
    loader.LoadFields(material, Authored::Map({Authored::Text("Skydome", "shader"), Authored::Text("0.25", "_Blend"),
                                               Authored::Text("1", "_Rim")}));
    EXPECT_THAT(loader.Mistakes(), testing::ElementsAre(testing::HasSubstr("_Rim")));
    // The skydome shader lacks this property, so the value is dropped and does not turn up after
    // the change of shader, whereas the blend stays.
    material.SetFloat(PropertyId("_Gloss"), 1);
    material.SetShader(Shader::Lit);
    EXPECT_EQ(material.GetFloat(PropertyId("_Blend")), 0.25f);
    EXPECT_EQ(material.GetFloat(PropertyId("_Gloss")), 0);
}

TEST_F(GraphicsAssetsTest, AnOwnMaterialIsCopiedOnceAndGoesWithItsRenderer) {
    Material& shared = shapes::MakePaint(Shader::Lit, Colours::red);
    MeshRenderer& renderer = shapes::Place(Mesh::Quad(), shared, {});
    const Ref<Material> own = renderer.OwnMaterial();
    EXPECT_EQ(own->GetColour(), Colours::red);
    own->SetColour(Colours::blue);
    // A second call must return the same copy, or the blue set above would be lost.
    EXPECT_EQ(&renderer.OwnMaterial(), own.Get());
    EXPECT_EQ(shared.GetColour(), Colours::red);

    renderer.GetObject().Destroy();
    RunFrames(2);
    EXPECT_FALSE(own);
}

TEST_F(GraphicsAssetsTest, AnAtlasIsAskedForOnceAndAgainWhenItHasGone) {
    std::vector<SpriteAtlas::Answer> requests;
    SpriteAtlas& atlas = Asset::Make<SpriteAtlas>();
    SpriteAtlas::OnRequest().Add(Object::Make("Binder"),
                                 [&](const std::string&, SpriteAtlas::Answer answer) { requests.push_back(answer); });
    EXPECT_FALSE(SpriteAtlas::ForTag("store"));
    // The first request is still unanswered, so asking again must not send another.
    EXPECT_FALSE(SpriteAtlas::ForTag("store"));
    ASSERT_EQ(requests.size(), 1u);
    // The answer was stored, so it can come long after the request.
    requests[0](atlas);
    EXPECT_EQ(SpriteAtlas::ForTag("store").Get(), &atlas);

    atlas.Destroy();
    EXPECT_FALSE(SpriteAtlas::ForTag("store"));
    EXPECT_EQ(requests.size(), 2u);
}

}
