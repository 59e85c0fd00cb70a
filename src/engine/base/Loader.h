#pragma once
#include "engine/base/Authored.h"
#include "engine/base/Result.h"
#include "engine/base/Type.h"

namespace engine {

// Loads content into an object's fields, and collects mistakes in the content. The object's class must list the fields
// in DESCRIBE. Subclasses override LoadReference to find objects and assets by name.
class Loader {
public:
    virtual ~Loader() = default;

    template <class T> void Load(T& value, const Authored& data) { Load(&value, ShapeOf<T>(), data); }
    void Load(void* field, const Shape& shape, const Authored& data);
    // Like Load, but ignores the function LoadAuthored() of the type. LoadAuthored() functions call LoadPlainly for
    // data that needs no special treatment, such as { field: value } for a struct.
    template <class T> void LoadPlainly(T& value, const Authored& data) { LoadPlainly(&value, ShapeOf<T>(), data); }
    void LoadPlainly(void* field, const Shape& shape, const Authored& data);
    // Sets fields of a component or asset from a map such as { speed: 2 }. If `object` is a KeyReader, it can load some
    // of the keys itself.
    void LoadFields(Tracked& object, const Authored& data);

    // The component or asset whose fields are being loaded.
    Ref<Tracked> Holder() const { return m_holder; }

    // The text says what is wrong, or what would be right.
    void Mistake(const Authored& data, std::string_view text);
    // Records a mistake about an unknown name, such as: no layer "Grond"; did you mean "Ground"?
    void Unknown(const Authored& data, std::string_view what, std::string_view name,
                 std::span<const std::string_view> known);
    const std::vector<std::string>& Mistakes() const { return m_mistakes; } // each "file:line: text"
    Result<> Outcome() const; // a failure that lists all mistakes, or a success if there are none

    // Returns whether the content may use this class. ContentLoader overrides this to restrict downloaded bundles.
    virtual bool MayUse(const Type& /*type*/, const Authored& /*data*/) { return true; }
    // Like MayUse, for a function that an animation clip calls.
    virtual bool MayCall(std::string_view /*operation*/, const Authored& /*data*/) { return true; }
    // Like MayUse, for a field or function `member` of `target`.
    virtual bool MayReach(Tracked& /*target*/, std::string_view /*member*/, const Authored& /*data*/) { return true; }

    // Sets the Ref<T> at `field` to the object, component or asset that `data` names, or records a mistake.
    virtual void LoadReference(void* field, const Shape& shape, const Authored& data);
    // Tells the content builder that `data` must be a name from the list called `list`. For example, the list "text id"
    // has the ids of all texts. The builder reports unknown names. The game itself checks nothing.
    virtual void Mention(std::string_view /*list*/, const Authored& /*data*/) {}

private:
    void LoadRecord(void* object, const Type& type, const Authored& data, class KeyReader* reader = nullptr);
    void LoadList(void* field, const Shape& shape, const Authored& data);
    void LoadFloats(std::span<float> floats, const Authored& data);
    void LoadEnumeration(void* field, const Shape& shape, const Authored& data);
    void LoadScalar(void* field, const Shape& shape, const Authored& data);

    Ref<Tracked> m_holder;
    std::vector<std::string> m_mistakes;
};

// Base class of components and assets that load some keys of their content with code of their own. For example, the key
// "at" of a Rectangle sets its anchors and its pivot.
class KeyReader {
public:
    // Loads one entry of the content, such as "speed: 2". If LoadKey() returns false, the loader sets the field with
    // the entry's name.
    virtual bool LoadKey(const Authored& item, Loader& loader) = 0;

protected:
    ~KeyReader() = default;
};

// Returns the known name that is most similar to a misspelt one, or an empty text if none is similar.
std::string_view NearestName(std::string_view name, std::span<const std::string_view> known);

}
