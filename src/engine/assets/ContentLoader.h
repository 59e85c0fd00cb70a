#pragma once
#include "engine/assets/BundleLibrary.h"
#include "engine/scene/Scene.h"

namespace engine {

// Sets a Ref<T> to the target if that is a T, or else to the target's first component that is. With a `number` from 1
// on it takes that one among the fitting components. False if nothing fits.
bool PointAt(void* reference, const Shape& shape, Ref<Tracked> target, int number = 0);

// The class of this name, if assets or components of it can be made; else none.
const Type* FindMakeable(std::string_view name, const Type& base);

// Makes the asset, template or scene of one bundle entry, and binds its references. It lives for that one load.
//
// A tree is stored with `like` and `change` worked out. Each object is a map with any of:
//   name, formerNames   paths that were written before it was renamed still find it
//   placement           tag, layer, active, position, rotation, scale
//   components          for each a list, named like its class, of the maps of fields that the files have given it. Such
//                       a map is named by how many levels above the object its file's root lies, where its paths begin.
//   children            a scene has only these
class ContentLoader final : public Loader {
public:
    explicit ContentLoader(BundledEntry source);
    ~ContentLoader() override; // tells the mistakes

    // `slot` is set before any field is loaded, so that references may run in a circle.
    void LoadAsset(Ref<Tracked>& slot);
    void LoadTemplate(Ref<Tracked>& slot);
    void LoadScene(Scene& scene);

    bool MayUse(const Type& type, const Authored& data) override;
    bool MayCall(std::string_view operation, const Authored& data) override;
    bool MayReach(Tracked& target, std::string_view member, const Authored& data) override;
    void LoadReference(void* field, const Shape& shape, const Authored& data) override;
    void Mention(std::string_view list, const Authored& data) override;

private:
    struct Unfilled {
        Ref<Component> component;
        const Authored* written;
    };

    const Type* FindClass(std::string_view name, const Type& base, const Authored& place);
    void Build(Object& object, const Authored& data);
    void Place(Object& object, const Authored& data);
    void FillComponents();
    void Fill(Tracked& subject, std::span<const Authored> written);

    bool Refuse(const Authored& data, std::string_view what);
    bool MayCopy(Ref<Tracked> target, const Authored& data);
    void PointAtAsset(void* field, const Shape& shape, const Authored& data, std::string_view name, int number);
    Ref<Object> FollowPath(std::string_view path, const Authored& data);
    Ref<Object> PickByName(const PooledList<Ref<Object>>& objects, std::string_view name, const Authored& data);

    BundleLibrary& m_library;
    const BundledEntry m_source;
    const Authored m_data;

    Ref<Scene> m_scene;
    std::vector<Unfilled> m_unfilled;
    std::vector<std::pair<Ref<Object>, std::string_view>> m_formerNames;
    Ref<Object> m_holder;   // of the component that is being filled
    Ref<Object> m_pathRoot; // none: the scene
};

}
