#pragma once
#include "engine/scene/Object.h"
#include <vector>

namespace engine {

// A group of objects that are loaded and destroyed together. Owned by the World. engine/assets/SceneLoading.h fills
// scenes from content.
class Scene final : public Tracked {
public:
    // Makes an empty scene. Its objects stay inactive until Wake is called. If there is no active scene, the new one
    // becomes the active scene.
    static Scene& Open(std::string name);
    Object& MakeRoot(std::string name);
    // Activates the objects of the scene. Loaded() is true once they have started.
    void Wake();
    // Destroys the scene and all its objects.
    void Close();

    static Ref<Scene> Find(std::string_view name); // the most recently opened scene with this name
    static std::vector<Ref<Scene>> All();          // in load order, without the scene that is never closed
    static Scene& ActiveScene();                   // the scene that gets new root objects
    static Scene& Lasting();                       // the scene that is never closed
    void MakeActive();

    const std::string& Name() const { return m_top->Name(); }
    int Number() const; // index of this scene in All(); -1 for the scene that is never closed
    bool Loaded() const { return m_loaded; }
    PooledList<Ref<Object>> Roots() const { return m_top->Children(); }

    // Visits the objects of all scenes in load order, each scene depth first, until `visit` returns false. `visit` must
    // not change the hierarchy.
    static void WalkAll(Include include, const std::function<bool(Object&)>& visit);
    static Ref<Object> FindByName(std::string_view name); // finds active objects only
    static Ref<Object> FindByTag(std::string_view tag);
    static std::vector<Ref<Object>> FindAllByTag(std::string_view tag);
    template <class T> static Ref<T> FindFirst(Include include = Include::Active) {
        Ref<T> found;
        WalkAll(include, [&](const Object& object) { return !(found = object.Find<T>()); });
        return found;
    }
    template <class T> static std::vector<Ref<T>> FindAll(Include include = Include::Active) {
        std::vector<Ref<T>> found;
        WalkAll(include, [&](const Object& object) { return object.Append(found), true; });
        return found;
    }

    // The roots of all loaded templates.
    static PooledList<Ref<Object>> Templates();

private:
    friend class Object;
    friend class World;
    explicit Scene(std::string name);

    Object* m_top; // hidden parent of the scene's roots
    bool m_loaded = false, m_closing = false;
    bool m_deserted = false; // the last root has moved to another scene, so the World closes this one
};

}
