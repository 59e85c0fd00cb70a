#pragma once
#include "engine/assets/BundleLibrary.h"
#include "engine/scene/Scene.h"

namespace engine {

// Sets the Ref<T> at `reference` to `target` or, if `target` is an object, to its component of class T. If the object
// has several such components, `number` selects one: 0 or 1 is the first, 2 the second. Returns false if nothing of
// class T is found.
bool PointAt(void* reference, const Shape& shape, Ref<Tracked> target, int number = 0);

// Returns the class of this name, or null if it can't be instantiated or is not derived from `base`.
const Type* FindMakeable(std::string_view name, const Type& base);

// Loads one asset, template or scene from a bundle. Make a new ContentLoader for each of them.
class ContentLoader final : public Loader {
public:
    explicit ContentLoader(BundledEntry source);
    ~ContentLoader() override; // reports the mistakes that were found in the content

    // Stores the new asset in `slot` before it loads the asset's fields, so that assets in these fields can refer back
    // to it.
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
    Ref<Object> m_holder;   // the object whose component is being loaded
    Ref<Object> m_pathRoot; // the object at which paths such as ./Button begin; null if they begin at the scene
};

}
