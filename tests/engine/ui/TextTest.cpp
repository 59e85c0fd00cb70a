/*
 * Checks how text is laid out and drawn: glyph order in several scripts, line breaks, balanced
 * lines, shrinking, missing characters and a growing glyph atlas. A test makes labels on the
 * canvas of the fixture and reads back their placed glyphs, sizes or vertices. Lines turns the
 * glyphs into character indices, which are compared with tables of expected values. Vertex counts
 * stand for quads, at six vertices each.
 */
#include "ScreenTest.h"
#include "engine/ui/text/GlyphAtlas.h"

using namespace engine;

class Texts : public ScreenTest {
protected:
    Text& Label(std::string_view text, std::string_view fields = "{}", Vector2 size = {1000, 200}) {
        Text& label = Add<Text>(Box({}, size), fields);
        label.SetText(text);
        return label;
    }
    // Returns the lines of a text. A line lists the first character of each glyph, from left to right.
    static std::vector<std::vector<int>> Lines(Text& text) {
        std::vector<std::vector<int>> lines;
        // Infinity makes the first glyph start a line, so `lines.back()` is never called on an
        // empty list.
        float baseline = infinity;
        for (const auto& [glyph, pen] : text.Glyphs()) {
            // Only a drop of more than 0.9 of the font size starts a line, which is 90 units at
            // size 100. Marks that sit a little lower stay in their line.
            if (pen.y < baseline - text.FontSize() * 0.9f) {
                lines.emplace_back();
                baseline = pen.y;
            }
            // Neighbouring glyphs of one cluster count once, such as a letter and its mark.
            if (lines.back().empty() || lines.back().back() != int(glyph->cluster))
                lines.back().push_back(glyph->cluster);
        }
        return lines;
    }
};

TEST_F(Texts, EveryScriptStandsInItsOwnOrder) {
    // Indices count characters, not bytes, and spaces have no glyph: in "Ré ß", the ß is 3. Digits
    // run left to right even beside Arabic, hence 4, 5 before 2, 1, 0. Supported tags take up no
    // index, but the lone <i> is shown as the characters 2 to 4.
    const struct {
        const char* text;
        std::vector<int> order;
    } cases[] = {
        {"Ré ß", {0, 1, 3}},         {"Бег Ω", {0, 1, 2, 4}},  {"שלום", {3, 2, 1, 0}},
        {"باب 25", {4, 5, 2, 1, 0}}, {"a אב b", {0, 3, 2, 5}}, {"किम", {0, 2}},
        {"น้ำใจ", {0, 3, 4}},         {"米あ한", {0, 1, 2}},    {"<B>a</b><Color=#FF0000>b</COLOR><i>", {0, 1, 2, 3, 4}},
    };
    for (const auto& [text, order] : cases) {
        Text& label = Label(text);
        EXPECT_EQ(Lines(label), std::vector<std::vector<int>>{order}) << text;
        float right = -infinity;
        for (const auto& [glyph, pen] : label.Glyphs()) {
            EXPECT_NE(glyph->index, 0) << text;
            // Glyphs without an advance are skipped, because a mark may stand above or before the
            // end of its letter.
            if (glyph->advance > 0) EXPECT_GT(pen.x, std::exchange(right, pen.x)) << text;
        }
        // The text is centred, so the first pen lies half the width left of the origin: about -50
        // for a width of 100.
        EXPECT_NEAR(label.Glyphs().front().pen.x, -label.PreferredSize(Axis::Horizontal) / 2, 3) << text;
    }
}

TEST_F(Texts, ArabicLettersJoinAndHanFollowsTheLanguage) {
    const std::uint32_t alone = Label("ب").Glyphs().front().glyph->index;
    for (const auto& placed : Label("ببب").Glyphs()) EXPECT_NE(placed.glyph->index, alone);

    Text& metres = Label("米");
    // Both languages share this character but draw it differently. The same label is read twice,
    // so a change of language must also reach text that was already laid out.
    const FontFile* chinese = metres.Glyphs().front().glyph->source.file;
    Font::SetLanguage("Japanese");
    EXPECT_NE(metres.Glyphs().front().glyph->source.file, chinese);
}

TEST_F(Texts, LinesBreakWhereTheLanguageAllows) {
    // The no-break space keeps "bb cc" together, and \r\n counts as one character, so "c" is 4. A
    // word that is too wide is split and doesn't fit. The mark 。 must not begin a line, so it
    // takes the 米 before it along. In Hebrew, the leftmost glyph is the last letter of its line,
    // hence 1 and 7.
    const struct {
        const char* text;
        float width;
        std::vector<int> firstOfEachLine;
        bool fits;
    } cases[] = {
        {"aa bb cc", 300, {0, 3}, true}, {"aa bb\u00A0cc", 330, {0, 3}, true}, {"a\nb\r\nc", 1000, {0, 2, 4}, true},
        {"mmmm", 220, {0, 2}, false},    {"ภาษาไทย", 330, {0, 4}, true},       {"米米米。米", 320, {0, 2}, true},
        {"אב גד הו", 300, {1, 7}, true},
    };
    for (const auto& [text, width, expected, fits] : cases) {
        Text& label = Label(text, "{ size: 100, wrap: true }", {width, 400});
        std::vector<int> firsts;
        for (const std::vector<int>& line : Lines(label)) firsts.push_back(line.front());
        EXPECT_EQ(firsts, expected) << text;
        EXPECT_EQ(label.Fits(), fits) << text;
    }
}

TEST_F(Texts, LinesAreAboutEquallyLong) {
    const struct {
        const char* text;
        float width;
        std::vector<int> firstOfEachLine;
    } cases[] = {
        {"mmm mmm mmm m", 1000, {0, 8}},             // the last line must not have only "m"
        {"mmm mmm m\nmm m\nm", 700, {0, 4, 10, 15}}, // balances each paragraph separately
        {"m mmmmmm", 650, {0, 2}},                   // the lines are not made narrower than the longest word
        {"m mmm-m mmm", 700, {0, 8}},
        {"请选择保留其中一个。", 900, {0, 5}}, // no break within a Chinese word
        {"mmmmmmmm", 400, {0, 4}},
    };
    for (const auto& [text, width, expected] : cases) {
        Text& label = Label(text, "{ size: 100, wrap: true }", {width, 800});
        // Measured before the glyphs are read and again afterwards, because balancing must not
        // change the height that a layout has reserved.
        const float height = label.PreferredSize(Axis::Vertical);
        std::vector<int> firsts;
        for (const std::vector<int>& line : Lines(label)) firsts.push_back(line.front());
        EXPECT_EQ(firsts, expected) << text;
        EXPECT_EQ(label.PreferredSize(Axis::Vertical), height) << text;
    }
}

TEST_F(Texts, ShrinkToFitButNoFurtherThanAllowed) {
    Text& label = Label("Continue", "{ size: 100, minSize: 40 }");
    EXPECT_EQ(label.ShownSize(), 100);
    const float width = label.PreferredSize(Axis::Horizontal);
    label.GetRectangle().SetSize(Axis::Horizontal, width / 2);
    EXPECT_NEAR(label.ShownSize(), 50, 1);
    EXPECT_TRUE(label.Fits());
    // A quarter of the width would need size 25, but the minimum is 40, so the text stays too
    // wide.
    label.GetRectangle().SetSize(Axis::Horizontal, width / 4);
    EXPECT_EQ(label.ShownSize(), 40);
    EXPECT_FALSE(label.Fits());
}

TEST_F(Texts, AMissingCharacterShowsAsABoxAndIsToldOnce) {
    int warnings = 0;
    Logger::OnLine().Add(*m_canvas, [&](const LogLine&) { ++warnings; });
    // Two missing characters give two boxes of six vertices, but only one warning.
    EXPECT_EQ(Label("\U00013000\U00013000").Vertices().size(), 12);
    EXPECT_EQ(warnings, 1);
    EXPECT_FALSE(Font::Default()->Advance(U'\U00013000', 50));
    EXPECT_FLOAT_EQ(*Font::Default()->Advance('8', 48), Label("8").PreferredSize(Axis::Horizontal));
}

TEST_F(Texts, OddOnesAreShownSensibly) {
    std::string endless;
    for (int i = 0; i < 1000; ++i) endless += "word שלום ";
    // Quads count visible glyphs times layers. The endless text has 8 letters in each of 1000
    // rounds; "ab" with shadow, outline and face has 2 * 3 = 6. A broken byte counts as one glyph
    // and an unfinished tag is shown as its 10 characters, which makes 11.
    const struct {
        std::string text;
        const char* fields;
        Vector2 box;
        std::size_t quads;
    } cases[] = {
        {endless, "{ wrap: true, minSize: 1 }", {500, 500}, 8000},
        {"ab", "{ size: 0 }", {100, 100}, 0},
        {"ab", "{ size: 100000, outline: 1e9, shadow: [0, -1] }", {100, 100}, 6},
        {"ab", "{ wrap: true, minSize: 10 }", {-5, 0}, 2},
        {"\xFF<color=#12", "{}", {100, 100}, 11},
        {"</b></color>\n \n", "{ wrap: true }", {1, 1}, 0},
    };
    for (const auto& row : cases)
        EXPECT_EQ(Label(row.text, row.fields, row.box).Vertices().size(), row.quads * 6) << row.fields;

    const ExpectedErrors errors;
    auto& broken = Asset::Make<Font>();
    broken.AddFace({"/dev/null"});
    Text& label = Label("ab");
    label.SetFont(broken);
    EXPECT_TRUE(label.Vertices().empty());
}

TEST_F(Texts, AFullAtlasGrowsAndLosesNoGlyph) {
    Text& label = Label("ABCDEFGHIJKLMNOPQRSTUVWXYZ", "{ size: 300, outline: 20 }");
    m_canvas->HostSorting();
    EXPECT_GT(Shared<GlyphAtlas>().GetTexture()->Height(), 1024);
    // 26 letters with an outline and a face each. A glyph lost while the atlas grows would lower
    // the count.
    EXPECT_EQ(label.Vertices().size(), 26 * 2 * 6);
}
