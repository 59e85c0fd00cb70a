/*
 * Converts bundles and trees of authored values to bytes and back. Decoding untrusted data takes
 * two passes: DecodeBundle and DecodeAuthored first walk every node without building it, and
 * DecodeBody builds a tree from bytes that passed. Reader remembers the first error, so its
 * callers can read on and test the outcome once at the end. The append functions and Reader must
 * agree on the order of the fields.
 */
#include "engine/assets/BundleFormat.h"
#include "engine/io/Binary.h"
#include <fmt/format.h>

namespace engine {
namespace {

constexpr std::string_view mark = "ZVBUNDLE";
// DecodeBundle accepts exactly this number, so a change makes all existing bundles unreadable.
constexpr std::uint32_t formatNumber = 1;
// Flag in the first byte of a node: the bundle also stores the node's place in the content files, as "file:line".
constexpr std::uint8_t hasPlace = 0x80;
// Reader::Node calls itself for each level, so without a limit, deeply nested input could overflow
// the stack.
constexpr int deepestNesting = 200;

void AppendNode(std::string& bytes, const Authored& node, Places places) {
    const bool placed = places == Places::Keep && !node.where.empty();
    // Form and flag share one byte, so the values of Form must stay below 0x80.
    AppendLittleEndian<std::uint8_t>(bytes, std::uint8_t(node.form) | (placed ? hasPlace : 0));
    AppendSizedText(bytes, node.name);
    if (placed) AppendSizedText(bytes, node.where);
    if (node.IsText()) return AppendSizedText(bytes, node.text);
    AppendLittleEndian(bytes, std::uint32_t(node.items.size()));
    for (const Authored& item : node.items) AppendNode(bytes, item, places);
}

// Reads values from the front of untrusted bytes. After the first error, it returns only zeros and empty texts.
class Reader {
public:
    explicit Reader(std::string_view bytes) : m_rest(bytes) {}

    bool Sound() const { return m_sound; }
    // Also false if bytes are left over, so data with something appended is rejected.
    bool ReadWhole() const { return m_sound && m_rest.empty(); }
    std::size_t Nodes() const { return m_nodes; } // number of nodes read so far

    template <class T> T Number() {
        const std::optional<T> number = TakeLittleEndian<T>(m_rest);
        Require(number.has_value());
        return number.value_or(0);
    }
    std::string_view Text() {
        const std::optional<std::string_view> text = TakeSizedText(m_rest);
        Require(text.has_value());
        return text.value_or("");
    }

    // If `node` is null, only checks the bytes. Check untrusted bytes first: a wrong item count could allocate far too
    // much memory.
    void Node(Authored* node, int depth = 0) {
        const auto head = Number<std::uint8_t>();
        const auto form = Authored::Form(head & ~hasPlace);
        ++m_nodes;
        // Checked before anything else is read, because the form decides whether a text or an item
        // count follows.
        if (!Require(form <= Authored::Form::Map && depth <= deepestNesting)) return;
        const std::string_view name = Text(), where = head & hasPlace ? Text() : std::string_view();
        const std::string_view text = form == Authored::Form::Text ? Text() : std::string_view();
        const std::uint32_t count = form == Authored::Form::Text ? 0 : Number<std::uint32_t>();
        // The list gets its full size here, so the pointers to its items stay valid while they are
        // filled.
        if (node)
            *node = {std::string(name), std::string(text), std::vector<Authored>(count), form, std::string(where)};
        // Testing `m_sound` matters for a damaged count: without it, a count of 4 billion would
        // keep the loop running long after the bytes ran out.
        for (std::uint32_t i = 0; i < count && m_sound; ++i) Node(node ? &node->items[i] : nullptr, depth + 1);
    }

    BundleEntry Entry() {
        // Braces guarantee evaluation from left to right, which the reads need. Parentheses would
        // leave their order open.
        const BundleEntry entry{BundleEntry::Kind(Number<std::uint8_t>()), Text(), Text(), Text(), Text()};
        // A separate reader confines the node to its body: it can't run on into the next entry,
        // and ReadWhole shows whether it filled the body exactly.
        Reader body(entry.body);
        body.Node(nullptr);
        m_nodes += body.Nodes();
        Require(entry.kind <= BundleEntry::Kind::Note && body.ReadWhole());
        return entry;
    }

private:
    bool Require(bool holds) {
        // Dropping the remaining bytes makes every later read of a number or text fail too, so
        // nothing is decoded from a wrong position.
        if (!holds) m_sound = false, m_rest = {};
        return m_sound;
    }

    std::string_view m_rest;
    std::size_t m_nodes = 0;
    bool m_sound = true;
};

}

// `nodes` isn't stored, because DecodeBundle counts the nodes anew.
std::string EncodeBundle(const BundleContents& contents) {
    std::string bytes(mark);
    AppendLittleEndian(bytes, formatNumber);
    AppendSizedText(bytes, contents.name);
    AppendLittleEndian(bytes, std::uint32_t(contents.entries.size()));
    for (const BundleEntry& entry : contents.entries) {
        AppendLittleEndian(bytes, std::uint8_t(entry.kind));
        for (const std::string_view text : {entry.path, entry.name, entry.className, entry.body})
            AppendSizedText(bytes, text);
    }
    return bytes;
}

Result<BundleContents> DecodeBundle(std::string_view bytes) {
    if (!bytes.starts_with(mark)) return Failure("The file is no bundle");
    Reader reader(bytes.substr(mark.size()));
    // If the bytes end within this number, it reads as 0 and is reported as format 0.
    if (const auto format = reader.Number<std::uint32_t>(); format != formatNumber)
        return Failure(fmt::format("The bundle has format {}, and this program reads format {}", format, formatNumber));

    BundleContents contents{reader.Text()};
    const auto count = reader.Number<std::uint32_t>();
    // The entries are added one by one, without reserving `count` places, because a damaged count
    // could demand far too much memory.
    for (std::uint32_t i = 0; i < count && reader.Sound(); ++i) contents.entries.push_back(reader.Entry());
    if (!reader.ReadWhole()) return Failure("The bundle is cut off or damaged");
    contents.nodes = reader.Nodes();
    return contents;
}

std::string EncodeAuthored(const Authored& data, Places places) {
    std::string bytes;
    AppendNode(bytes, data, places);
    return bytes;
}

Result<Authored> DecodeAuthored(std::string_view bytes) {
    Reader reader(bytes);
    // This pass allocates no nodes. Only if it reaches the exact end are the same bytes read again
    // to build the tree.
    reader.Node(nullptr);
    if (!reader.ReadWhole()) return Failure("The data is cut off or damaged");
    return DecodeBody(bytes);
}

Authored DecodeBody(std::string_view body) {
    Authored data;
    // The reader's state isn't tested, which is why the bytes must have been checked before.
    Reader(body).Node(&data);
    return data;
}

}
