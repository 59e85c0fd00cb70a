// The recipes for pictures. An .svg file becomes a sprite and a texture with its name. `atlas:` makes an atlas from a
// folder of .svg files.
#include "content/Recipe.h"
#include "content/pictures/AtlasPages.h"
#include "content/pictures/VectorPicture.h"
#include "engine/io/Paths.h"

namespace content {
namespace {

struct NamedPicture {
    std::string path, name;
    VectorPicture drawing;
};

struct AtlasSource {
    std::string folder;
    std::string halfBundle; // the bundle for a copy of the atlas in half the resolution; empty: no copy
    DESCRIBE(AtlasSource, void, folder, halfBundle)
};

// The engine's GpuCopies recognises the pages by this name.
std::string PageName(std::size_t index) { return fmt::format("page {}", index); }

// True if the picture is packed onto a page together with others. A large picture would fill the page, and all pictures
// of a page need the same sampling.
bool SharesPages(const VectorPicture& drawing) {
    constexpr int longestSide = 1024, mostPixels = 512 * 768;
    const glm::ivec2 size = drawing.PixelSize();
    const Texture::Sampling sampling = drawing.GetSampling();
    return !sampling.repeats && sampling.smallerCopies == AtlasPages::sampling.smallerCopies &&
           std::max(size.x, size.y) <= longestSide && size.x * size.y <= mostPixels;
}

// Adds a texture with the sprite's name, for fields that need a Texture and not a Sprite. Returns the texture's full
// name.
std::string AddOwnTexture(Job& job, const NamedPicture& picture, const Picture& pixels) {
    job.AddPart(picture.name, picture.name, "Texture", Texture::ToAuthored(pixels, picture.drawing.GetSampling()));
    return picture.name + "/" + picture.name;
}

void MakeLoneSprite(Job& job, const NamedPicture& picture) {
    const std::string texture = AddOwnTexture(job, picture, picture.drawing.Render());
    job.AddAsset(picture.name, "Sprite", picture.drawing.SpriteFields(texture, {0, 0, 1, 1}));
}

// Returns the pictures of the folder that are packed together. Only the job of the first picture gets them, so that
// they are packed only once. All other jobs get an empty list. Skips faulty pictures, because their own jobs report the
// mistakes.
std::vector<NamedPicture> GroupLedBy(Job& job) {
    std::vector<NamedPicture> group;
    for (const std::string& path : job.ListFiles(".")) {
        if (!path.ends_with(".svg") || Paths::Folder(path) != Paths::Folder(job.Path()) ||
            Paths::Stem(path).starts_with('_'))
            continue;
        const Result<VectorPicture> drawing = VectorPicture::Parse(job.ReadNeighbour(path).value_or(""));
        if (!drawing || !SharesPages(*drawing)) continue;
        if (group.empty() && path != job.Path()) return {};
        group.push_back({path, std::string(Paths::Stem(path)), *drawing});
    }
    return group;
}

std::vector<Picture> Rendered(std::span<const NamedPicture> pictures, float scale) {
    std::vector<Picture> rendered;
    for (const NamedPicture& picture : pictures) rendered.push_back(picture.drawing.Render(scale));
    return rendered;
}

void MakeSharingSprites(Job& job, std::span<const NamedPicture> group) {
    const std::vector<Picture> rendered = Rendered(group, 1);
    const AtlasPages atlas = AtlasPages::Pack(rendered);
    for (std::size_t i = 0; i < group.size(); ++i) {
        const auto& [page, area] = atlas.places[i];
        Authored fields = group[i].drawing.SpriteFields(job.Name() + "/" + PageName(page), area);
        fields.where = group[i].path + ":1";
        job.AddAsset(group[i].name, "Sprite", std::move(fields));
        AddOwnTexture(job, group[i], rendered[i]);
    }
    for (std::size_t i = 0; i < atlas.pages.size(); ++i)
        job.AddPart(job.Name(), PageName(i), "Texture", Texture::ToAuthored(atlas.pages[i], AtlasPages::sampling));
}

void MakeSprite(Job& job) {
    const Result<VectorPicture> drawing = VectorPicture::Parse(job.Source().text);
    if (!drawing) job.Mistake(job.Source(), drawing.error());
    else if (SharesPages(*drawing)) MakeSharingSprites(job, GroupLedBy(job));
    else MakeLoneSprite(job, {job.Path(), job.Name(), *drawing});
}

std::vector<NamedPicture> AtlasPictures(Job& job, const std::string& folder) {
    std::vector<NamedPicture> pictures;
    for (const std::string& path : job.ListFiles(folder)) {
        if (!path.ends_with(".svg")) continue;
        const Authored place{.where = path + ":1"};
        const Result<VectorPicture> drawing = VectorPicture::Parse(job.ReadFile(path).value_or(""));
        if (!drawing) job.Mistake(place, drawing.error());
        else if (const glm::ivec2 size = drawing->PixelSize(); std::max(size.x, size.y) > AtlasPages::largestPicture)
            job.Mistake(place, fmt::format("in an atlas a side has at most {} pixels", AtlasPages::largestPicture));
        else pictures.push_back({path, std::string(Paths::Stem(path)), *drawing});
    }
    return pictures;
}

void AddAtlas(Job& job, std::span<const NamedPicture> pictures, float scale, const std::string& name,
              const std::string& bundle) {
    const AtlasPages atlas = AtlasPages::Pack(Rendered(pictures, scale));
    std::vector<Authored> entries;
    for (const NamedPicture& picture : pictures)
        entries.push_back(Authored::Map({Field("name", picture.name), Field("sprite", name + "/" + picture.name)}));
    job.AddAsset(name, "SpriteAtlas", Authored::Map({Authored::List(std::move(entries), "sprites")})).bundle = bundle;

    for (std::size_t i = 0; i < pictures.size(); ++i) {
        const auto& [page, area] = atlas.places[i];
        const Authored fields = pictures[i].drawing.SpriteFields(name + "/" + PageName(page), area);
        job.AddPart(name, pictures[i].name, "Sprite", fields).bundle = bundle;
    }
    for (std::size_t i = 0; i < atlas.pages.size(); ++i)
        job.AddPart(name, PageName(i), "Texture", Texture::ToAuthored(atlas.pages[i], AtlasPages::sampling)).bundle =
            bundle;
}

void MakeAtlas(Job& job) {
    AtlasSource source;
    job.Load(source, job.Source());
    if (source.folder.empty()) return job.Mistake(job.Source(), "an atlas names the folder of its pictures");
    const std::vector<NamedPicture> pictures = AtlasPictures(job, source.folder);
    if (!job.Mistakes().empty()) return;
    if (pictures.empty())
        return job.Mistake(job.Source(), fmt::format("there is no .svg file in \"{}\"", source.folder));
    AddAtlas(job, pictures, 1, job.Name(), {});
    if (!source.halfBundle.empty()) AddAtlas(job, pictures, 0.5f, job.Name() + "_half", source.halfBundle);
}

const Recipe sprites(".svg", &MakeSprite, Recipe::Slow{});
const Recipe atlases("atlas", &MakeAtlas, Recipe::Slow{});

}
}
