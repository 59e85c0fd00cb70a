// The recipe `props:` makes a pool of objects for each kind of prop in a zone, such as its palms. Under `dressing:`,
// track pieces refer to a pool by the name of the prop.
#include "content/segments/Trees.h"

namespace content {
namespace {

constexpr std::array<std::string_view, 4> keys{"mesh", "count", "tint", "fadeTime"};
constexpr float defaultFadeTime = 0.5f;

// Adds the assets of one prop and returns its pool.
Authored AddProp(Job& job, const Authored& prop) {
    for (const Authored& key : prop.items)
        if (!std::ranges::count(keys, key.name)) job.Unknown(key, "key", key.name, keys);
    const Authored *mesh = prop.Find("mesh"), *count = prop.Find("count"), *fadeTime = prop.Find("fadeTime");
    if (!mesh || !count) {
        job.Mistake(prop, "a prop has a mesh and a count");
        return {};
    }

    std::vector look{*mesh};
    if (const Authored* tint = prop.Find("tint")) look.push_back(*tint);
    const std::string prefab = prop.name + "_prop";
    job.AddTemplate(
        prefab,
        Authored::Map({Field("layer", "Trackpieces"),
                       Components({ComponentOf("ProceduralMesh"), ComponentOf("MeshRenderer", std::move(look))})}));
    job.AddAsset(prop.name, "PrefabPoolType", Authored::Map({Field("guid", prop.name)}));
    return ComponentOf("ProceduralMesh_Pool",
                       {Field("objectPoolType", prop.name), Field("prefab", prefab),
                        Field("initialObjectCount", *count),
                        fadeTime ? Field("fadeTimeSeconds", *fadeTime) : Field("fadeTimeSeconds", defaultFadeTime)});
}

void MakeProps(Job& job) {
    std::vector<Authored> pools;
    for (const Authored& prop : job.Source().items) pools.push_back(AddProp(job, prop));
    job.AddTemplate(job.Name(), Authored::Map({Field("byComponent", true), Components(std::move(pools))}));
}

const Recipe props("props", &MakeProps);

}
}
