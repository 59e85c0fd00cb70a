/*
 * Builds a well-formed bundle from the fuzzer's bytes, opens it like a download and plays it for
 * ten frames. Offer collects the classes, fields and operations that a bundle may name, and Author
 * uses the bytes to choose among them. Input thus gets past the file format and reaches the code
 * that runs objects. The target copies the templates into the world, clicks the copies, unloads
 * the bundle while they are still in use, and makes physics queries and draw lists in every frame.
 */
#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/assets/Downloads.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/assets/Mesh.h"
#include "engine/graphics/assets/Texture.h"
#include "engine/graphics/renderers/Drawable.h"
#include "engine/io/Binary.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/pointers/PointerSystem.h"
#include "fuzz/Fuzz.h"
#include "support/TestFont.h"

using namespace engine;

namespace {

using Kind = BundleEntry::Kind;

// Lists all classes, fields and operations that a downloaded bundle may use.
struct Offer {
    Offer() {
        for (const Type* type : Type::All()) {
            if (!type->IsDownloadable()) continue;
            // A type without `make` can't be created, so it is in neither list, but its fields and
            // operations still count.
            if (type->make) (type->IsA(Asset::s_type) ? assets : components).push_back(type);
            // These are the type's own members. Those of a base class are added when the loop
            // reaches that class.
            for (const Member& member : type->members) {
                if (member.IsField()) words.push_back(fmt::format("{}.{}", type->name, member.name));
                else if (type->Offers(member.name)) operations.push_back(&member);
            }
        }
        // Operations are also added as plain words, so that a random text can name one.
        for (const Member* operation : operations) words.emplace_back(operation->name);
    }

    std::vector<const Type*> assets, components;
    std::vector<const Member*> operations;
    std::vector<std::string> words{"position", "rotation.x", "scale",  "active", "0",     "0.5 OutBack",
                                   "0.1",      "tracks",     "events", "target", "call",  "with",
                                   "name",     "line",       "wrap",   "length", "ease",  "base",
                                   "asset",    "states",     "_Color", "fill",   "delay", "."};
};

// Built at the first call and kept for later inputs, because it depends on the types and not on
// the input.
const Offer& TheOffer() {
    static const Offer offer;
    return offer;
}

// Turns the fuzzer's bytes into a bundle with an asset of each class and some templates. Every field has a value of the
// right type, often an extreme one.
class Author {
public:
    // Seeding with a hash of the input makes the same input give the same bundle, so a failure can
    // be repeated. The bytes are not copied and must outlive the author.
    explicit Author(std::string_view bytes) : m_bytes(bytes), m_chance(std::int32_t(StableHash(bytes))) {}

    std::string MakeBundle() {
        BundleContents contents{"fair"};
        // A deque doesn't move its strings when it grows, so views of earlier bodies stay valid
        // until the bundle is encoded.
        std::deque<std::string> bodies;
        for (const Type* type : TheOffer().assets)
            contents.entries.push_back({Kind::Asset, type->name, type->name, type->name,
                                        bodies.emplace_back(EncodeAuthored(MakeFields(*type, 0)))});
        for (const std::string_view name : templates)
            contents.entries.push_back(
                {Kind::Template, name, name, "", bodies.emplace_back(EncodeAuthored(MakeObject(0)))});
        return EncodeBundle(contents);
    }

    static constexpr std::string_view templates[] = {"stall", "tent", "wheel"};

private:
    // Takes a number from the fuzzer's bytes. After the last byte, the numbers are random, so that a short input makes
    // a whole bundle too.
    std::size_t Next(std::size_t below) {
        // `below` must be above zero. A byte of 200 with `below` 3 gives 2; a limit above 256
        // would leave some values out of a byte's reach.
        const std::optional<std::uint8_t> byte = TakeLittleEndian<std::uint8_t>(m_bytes);
        return byte ? *byte % below : m_chance.Next(int(below));
    }
    template <class T> const T& Pick(const std::vector<T>& list) {
        // Two numbers are joined so that lists of more than 256 entries can be reached: 1 and 4
        // give 260, which is entry 10 of 250. The list must not be empty.
        return list[(Next(256) << 8 | Next(256)) % list.size()];
    }

    // Makes the data of an object, with the usual components of a user interface and up to three random ones.
    Authored MakeObject(int depth) {
        std::vector<Authored> components, children;
        // A component is a list under the name of its class, here with the one item "0". If a
        // class is drawn twice, the object has two lists of the same name.
        const auto add = [&](const Type& type) {
            Authored fields = MakeFields(type, 0);
            fields.name = "0";
            components.push_back(Authored::List({std::move(fields)}, type.name));
        };
        for (const std::string_view usual : {"Rectangle", "CanvasGroup", Next(2) ? "Text" : "Image"})
            if (Next(8) > 0) add(*Type::Find(usual));
        for (std::size_t left = Next(4); left > 0; --left) add(*Pick(TheOffer().components));
        // Children stop at depth 2. With at most two per object, a template has up to 1 + 2 + 4 =
        // 7 objects.
        for (std::size_t left = depth < 2 ? Next(3) : 0; left > 0; --left) children.push_back(MakeObject(depth + 1));
        // The name follows from the depth: A, then B, then C. The paths in MakeReference and
        // AddMotion rely on these names.
        return Authored::Map({Authored::Text(std::string(1, char('A' + depth)), "name"), MakePlacement(),
                              Authored::List(std::move(components), "components"),
                              Authored::List(std::move(children), "children")});
    }

    Authored MakePlacement() {
        // Two times in three the placement is empty, so the object keeps its defaults.
        if (Next(3) > 0) return Authored::Map({}, "placement");
        return Authored::Map({MakeNumbers("position", 3), MakeNumbers("rotation", 3), MakeNumbers("scale", 3)},
                             "placement");
    }

    Authored MakeFields(const Type& type, int depth) {
        std::vector<Authored> fields;
        // Walks up the base classes, so inherited fields get values too. Each field is left out
        // half of the time.
        for (const Type* part = &type; part; part = part->base)
            for (const Member& member : part->members)
                if (member.IsField() && Next(2) == 0)
                    fields.push_back(MakeValue(member.shape(), std::string(member.name), depth));
        // Motions, clips and states are added on top of the random fields, so that animation has
        // something to play in every such object.
        if (type.IsA(Clip::s_type)) AddMotion(fields);
        if (type.IsA(ClipPlayer::s_type)) fields.push_back(Authored::Map({MakeClip("wave"), MakeClip("hop")}, "clips"));
        if (type.IsA(Animator::s_type))
            fields.push_back(Authored::Map({MakeState("Idle"), MakeState("Busy")}, "states"));
        return Authored::Map(std::move(fields));
    }

    Authored MakeState(std::string name) {
        // The next state is one of the two that MakeFields creates, so a state may also lead to
        // itself.
        return Authored::Map({MakeClip("clip"), Authored::Text(MakeNumber(), "speed"),
                              Authored::Text(Next(2) ? "Idle" : "Busy", "then")},
                             std::move(name));
    }
    Authored MakeClip(std::string name) {
        // One time in four the clip is given by name, otherwise its motion is written out in
        // place.
        if (Next(4) == 0) return Authored::Text("Clip", std::move(name));
        Authored clip = Authored::Map({}, std::move(name));
        AddMotion(clip.items);
        return clip;
    }
    void AddMotion(std::vector<Authored>& clip) {
        std::vector<Authored> lines, events;
        for (std::size_t left = Next(4); left > 0; --left) lines.push_back(MakeTrack());
        // The name of an event is its time. Two events may get the same time.
        for (std::size_t left = Next(3); left > 0; --left) events.push_back(MakeCall(MakeTime()));
        // "B" is the name of the children at depth 1. If the object has none, the path leads
        // nowhere.
        const std::string path = Next(2) ? "." : "B";
        clip.push_back(Authored::Map({Authored::Map(std::move(lines), path)}, "tracks"));
        clip.push_back(Authored::Map(std::move(events), "events"));
        clip.push_back(Authored::Text(Next(2) ? "Loop" : "Hold", "wrap"));
    }
    // Describes a call of a random operation, with an argument if the operation takes one.
    Authored MakeCall(std::string name) {
        // The operation is drawn from all classes, so the object that receives the call may lack
        // the component for it. Only the first parameter gets a value.
        const Member& operation = *Pick(TheOffer().operations);
        const std::string call(operation.name);
        if (operation.parameters.empty()) return Authored::Text(call, std::move(name));
        return Authored::Map({MakeValue(operation.parameters[0](), call, 0)}, std::move(name));
    }
    Authored MakeTrack() {
        if (Next(2))
            return Authored::Map({Authored::Text(MakeNumber(), MakeTime()), MakeNumbers(MakeTime(), 3)}, "position");
        const Type& type = *Pick(TheOffer().components);
        std::vector<const Member*> fields;
        for (const Type* part = &type; part; part = part->base)
            for (const Member& member : part->members)
                if (member.IsField()) fields.push_back(&member);
        const Member& field = *Pick(fields);
        // An inherited field is named after the drawn class, while Offer names it after the class
        // that declares it.
        return Authored::Map({MakeValue(field.shape(), MakeTime(), 0), MakeValue(field.shape(), MakeTime(), 0)},
                             fmt::format("{}.{}", type.name, field.name));
    }
    std::string MakeTime() {
        // Keys are drawn independently, so times in a track may repeat or run backwards. A time
        // may be followed by an easing.
        static constexpr const char* times[] = {"0", "0.01", "0.1", "0.05 OutBack", "1e-38", "1e9"};
        return times[Next(std::size(times))];
    }

    Authored MakeValue(const Shape& shape, std::string name, int depth) {
        // Compares addresses, so it relies on ShapeOf returning the same object for a type each
        // time.
        if (&shape == &ShapeOf<MeshData>()) return MakeMesh(std::move(name));
        // Types with their own loader get free-form data half of the time, and otherwise data that
        // suits their kind.
        if (shape.load && Next(2) > 0) return MakeAnything(std::move(name), 0);
        using enum Shape::Kind;
        // Beyond depth 3 every value becomes an empty text, through the default case. This ends
        // the recursion for records that contain themselves. Records and lists raise the depth; an
        // optional value passes it on unchanged.
        switch (depth > 3 ? Opaque : shape.kind) {
        case Bool: return Authored::Text(Next(2) ? "true" : "false", std::move(name));
        case Text: return Authored::Text(Pick(TheOffer().words), std::move(name));
        case Integer: return Authored::Text(MakeInteger(), std::move(name));
        case Float:
        case Double: return Authored::Text(MakeNumber(), std::move(name));
        case Enumeration: {
            // An enumeration without a list of members can only be given as a number.
            if (!shape.enumeration) return Authored::Text(MakeInteger(), std::move(name));
            const auto members = shape.enumeration().Members();
            return Authored::Text(std::string(members[Next(members.size())].name), std::move(name));
        }
        case Floats: return MakeNumbers(std::move(name), shape.keys.size());
        case Rotation: return MakeNumbers(std::move(name), 3);
        case Record: {
            Authored record = MakeFields(shape.record(), depth + 1);
            record.name = std::move(name);
            return record;
        }
        case List: {
            std::vector<Authored> items;
            for (std::size_t left = Next(5); left > 0; --left)
                items.push_back(MakeValue(shape.element(), "", depth + 1));
            return Authored::List(std::move(items), std::move(name));
        }
        case Optional: return MakeValue(shape.element(), std::move(name), depth);
        case Reference: return Authored::Text(MakeReference(DottedName(shape.targetName)), std::move(name));
        default: return Authored::Text("", std::move(name));
        }
    }

    // Makes random data for a type that has its own format: a number, a text, a list or a map.
    Authored MakeAnything(std::string name, int depth) {
        // Forms 3 and 4 both make a map, so maps are twice as likely as lists. From depth 4 on
        // there are only numbers, which limits a value to 4 * 4 * 4 * 4 = 256 leaves.
        const std::size_t form = depth < 4 ? Next(5) : 0;
        if (form == 0) return Authored::Text(MakeNumber(), std::move(name));
        if (form == 1) return Authored::Text(Next(2) ? Pick(TheOffer().words) : MakeReference(""), std::move(name));
        std::vector<Authored> items;
        for (std::size_t left = Next(5); left > 0; --left)
            items.push_back(MakeAnything(form == 2 ? "" : Pick(TheOffer().words), depth + 1));
        return form == 2 ? Authored::List(std::move(items), std::move(name))
                         : Authored::Map(std::move(items), std::move(name));
    }

    Authored MakeMesh(std::string name) {
        MeshData mesh;
        mesh.AddQuad({});
        // Only positions change, so the triangles still refer to existing vertices. One coordinate
        // in three is huge; the others are 0 to 8, which often makes vertices coincide.
        for (Vertex& vertex : mesh.vertices)
            for (int axis = 0; axis < 3; ++axis) vertex.position[axis] = Next(3) ? float(Next(9)) : 1e6f;
        if (Next(2)) {
            // A factor of 0 gives the second bone a matrix without an inverse.
            mesh.bones = {{"A", Matrix(1)}, {"B", Matrix(float(Next(3)))}};
            // Each vertex needs one entry. It uses bones 0 and 1 twice, with four weights of 0.25
            // that add up to 1.
            mesh.influences.assign(mesh.vertices.size(), {{0, 1, 0, 1}, Vector4(0.25f)});
        }
        Authored data = ToAuthored(mesh).items.front();
        data.name = std::move(name);
        return data;
    }

    Authored MakeNumbers(std::string name, std::size_t count) {
        std::vector<Authored> numbers;
        for (std::size_t i = 0; i < count; ++i) numbers.push_back(Authored::Text(MakeNumber()));
        return Authored::List(std::move(numbers), std::move(name));
    }
    std::string MakeNumber() {
        static constexpr const char* numbers[] = {"0",   "1",   "0.5",  "2",     "10",    "-1",  "-0.3",
                                                  "100", "360", "1e-9", "1e-38", "-1e-5", "1e9", "-1e9"};
        return numbers[Next(std::size(numbers))];
    }
    std::string MakeInteger() {
        // Includes both ends of the signed 32-bit range, and values that are too large or negative
        // for smaller or unsigned fields.
        static constexpr const char* numbers[] = {"0",     "1",  "2",          "7",          "255",
                                                  "65536", "-1", "2147483647", "-2147483648"};
        return numbers[Next(std::size(numbers))];
    }
    // Returns a random reference to an object of the class `target`. The bundle has one asset of each asset class, with
    // the name of the class.
    std::string MakeReference(std::string_view target) {
        if (const Type* type = Type::Find(target); type && type->IsA(Asset::s_type)) return std::string(target);
        // Paths to the object itself, to children by their names A, B, C, or to templates. Many
        // lead nowhere or to an object without the wanted class, so loading must cope with an
        // empty reference.
        static constexpr const char* paths[] = {"./", "./", "./B", "./B/C", "stall", "tent", "wheel", ""};
        return paths[Next(std::size(paths))];
    }

    std::string_view m_bytes;
    RandomGenerator m_chance;
};

// Collects everything that the camera would draw, and reads the textures, without a display.
void Look(const Camera* camera) {
    DrawList list;
    // Without a camera, the list starts from a default view.
    list.Begin(camera ? camera->GetView() : View{}, camera);
    for (Drawable* drawable : Drawable::AllActive()) {
        if (!drawable->IsShownBy(camera)) continue;
        // Each drawable has its own try block, so one that throws doesn't keep the rest from being
        // collected.
        try {
            drawable->AddDraws(list);
        } catch (const std::exception&) { // an empty reference may throw
        }
    }
    for (const DrawList::Batch batch : list.SortedBatches())
        for (const Draw* draw : batch)
            if (draw->texture) (void)draw->texture->Bytes();
}

}

FUZZ_TARGET(event_bundle) {
    const Result<Ref<AssetBundle>> opened = Downloads::Open(Author(input).MakeBundle());
    if (!opened) return;
    AssetBundle& bundle = **opened;
    UseTestFont();
    const Camera& camera = Object::Make("Camera").Add<Camera>();
    Object::Make("Touches").Add<PointerSystem>();
    for (int i = 0; i < 60; ++i) // with this many colliders, the physics also rebuilds its search tree
        Object::Make("Track").Add<BoxCollider>().SetCentre({0, -1, i * 3});
    Object& screen = Object::Make("Screen");
    screen.Add<Canvas>();
    std::vector<Ref<Object>> shown;
    // Each of the three templates is shown twice, without a parent and below the canvas, which
    // makes six copies.
    for (const std::string_view name : Author::templates)
        for (const Ref<Object> parent : {Ref<Object>(), Ref<Object>(screen)})
            shown.push_back(bundle.Load<Object>(name)->Copy(parent));

    // The clicks come first, so that whatever they start is still running when the bundle is
    // unloaded. Frames 7 to 9 then run without it.
    constexpr int frames = 10, tapped = 4, unloaded = 7;
    for (int frame = 0; frame < frames; ++frame) {
        if (frame == unloaded) bundle.Unload();
        for (const Ref<Object>& object : shown)
            if (object && frame == tapped) PointerSystem::Click(*object);
        RunFrame();
        std::array<Hit, 4> hits; // test physics queries too, because the runner makes them in every frame
        Physics::CastRay({{}, Direction::forward}, hits);
        Physics::Cast(Pill::Sphere({}, 1), Direction::down, 9, hits);
        for (const Camera* view : {&camera, static_cast<const Camera*>(nullptr)}) Look(view);
    }
}
