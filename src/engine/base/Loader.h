#pragma once
#include "engine/base/Authored.h"
#include "engine/base/Result.h"
#include "engine/base/Type.h"

namespace engine {

// Fills fields from authored data and gathers all that is wrong with it. Fields that the data leaves out keep their
// values. Whoever knows what names stand for derives from it; this one knows no names.
class Loader {
public:
    virtual ~Loader() = default;

    template <class T> void Load(T& value, const Authored& data) { Load(&value, ShapeOf<T>(), data); }
    void Load(void* field, const Shape& shape, const Authored& data);
    // As its kind says, without the type's short form: for a LoadAuthored that handles only some forms.
    template <class T> void LoadPlainly(T& value, const Authored& data) { LoadPlainly(&value, ShapeOf<T>(), data); }
    void LoadPlainly(void* field, const Shape& shape, const Authored& data);
    // A map of fields into a component or asset. Its class may read keys of its own first: see `LoadKey`.
    void LoadFields(Tracked& object, const Authored& data);

    // The component or asset whose fields are being loaded.
    Ref<Tracked> Holder() const { return m_holder; }

    // Says what is wrong, and what would be right.
    void Mistake(const Authored& data, std::string_view text);
    // "no <what> "name"; did you mean "nearest"?"
    void Unknown(const Authored& data, std::string_view what, std::string_view name,
                 std::span<const std::string_view> known);
    const std::vector<std::string>& Mistakes() const { return m_mistakes; } // each "file:line: text"
    Result<> Outcome() const;                                               // all of them, one a line

    // What a downloaded bundle may use: see DOWNLOADABLE. Each tells the mistake if it may not. They ask about a class,
    // an operation on whatever component has it, and a field or operation of one object.
    virtual bool MayUse(const Type& /*type*/, const Authored& /*data*/) { return true; }
    virtual bool MayCall(std::string_view /*operation*/, const Authored& /*data*/) { return true; }
    virtual bool MayReach(Tracked& /*target*/, std::string_view /*member*/, const Authored& /*data*/) { return true; }

    // Sets a Ref<T> to the object, component or asset that the text names, or tells the mistake.
    virtual void LoadReference(void* field, const Shape& shape, const Authored& data);
    // Tells of a name from a list that the engine does not know, such as a text id. The builder checks them.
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

// For a component or asset whose authored data has keys that are no fields, such as a rectangle's "at".
class KeyReader {
public:
    // False for a key that it leaves to the fields.
    virtual bool LoadKey(const Authored& item, Loader& loader) = 0;

protected:
    ~KeyReader() = default;
};

// The known name that is nearest to a misspelt one; empty if none is near.
std::string_view NearestName(std::string_view name, std::span<const std::string_view> known);

}
