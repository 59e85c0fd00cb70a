#pragma once
#include "engine/scene/Object.h"
#include <vector>

namespace engine {

// Objects that come and go together. The world owns the scenes; engine/assets/SceneLoading.h fills them from content.
class Scene final : public Tracked {
public:
    // An empty scene that sleeps: what is made in it runs no hook before Wake. The first one is the active scene.
    static Scene& Open(std::string name);
    Object& MakeRoot(std::string name);
    // Creates and enables all its objects. It counts as loaded once they have started.
    void Wake();
    // Destroys all its objects together, and the scene.
    void Close();

    static Ref<Scene> Find(std::string_view name); // the latest of this name
    static std::vector<Ref<Scene>> All();          // in load order, without the lasting one
    static Scene& ActiveScene();                   // where new roots go: the first, else the lasting one
    static Scene& Lasting();                       // never closed
    void MakeActive();

    const std::string& Name() const { return m_top->Name(); }
    int Number() const; // its place in the load order
    bool Loaded() const { return m_loaded; }
    PooledList<Ref<Object>> Roots() const { return m_top->Children(); }

    // Over all scenes in load order, then depth first. The visit must not change the hierarchy; false ends the walk.
    static void WalkAll(Include include, const std::function<bool(Object&)>& visit);
    static Ref<Object> FindByName(std::string_view name); // among active objects, as the next two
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

    // The roots of all templates that are loaded.
    static PooledList<Ref<Object>> Templates();

private:
    friend class Object;
    friend class World;
    explicit Scene(std::string name);

    Object* m_top; // the hidden parent of its roots
    bool m_loaded = false, m_closing = false;
    bool m_deserted = false; // its last root has moved to another scene
};

}
