using System.Globalization;
using System.Text;

namespace Skelmoor.Tests;

public sealed class TextLayoutTests : EngineTest
{
    readonly BMFont font = PlainFont.Create();
    readonly List<Vertex> verts = [];

    /// <param name="lines">
    /// for each line its top and the left edge of each letter except blanks, in a rectangle of 40 x 30 below 0, 0
    /// </param>
    [Theory]
    [InlineData("AB", TextAnchor.UpperLeft, false, "-1: -1 5")]
    [InlineData("AV VA", TextAnchor.UpperLeft, false, "-1: -1 3 12 18")]
    [InlineData("AB\r\nC", TextAnchor.UpperLeft, false, "-1: -1 5 | -11: -1")]
    [InlineData("A\n\nB", TextAnchor.UpperLeft, false, "-1: -1 | -21: -1")]
    [InlineData("A€", TextAnchor.UpperLeft, false, "-1: -1 5")]
    // breaks at the last blank, or within a word that is too long
    [InlineData("AB CD AB", TextAnchor.UpperLeft, true, "-1: -1 5 14 20 | -11: -1 5")]
    [InlineData("ABCDABCD", TextAnchor.UpperLeft, true, "-1: -1 5 11 17 23 29 | -11: -1 5")]
    [InlineData("AB CD AB", TextAnchor.UpperLeft, false, "-1: -1 5 14 20 29 35")]
    [InlineData("路路路路路路。路", TextAnchor.UpperLeft, true, "-1: -1 5 11 17 23 | -11: -1 5 11")]
    // a number stays beside its label if there is room, because it would look like an item of a list
    [InlineData("AB CD: 1", TextAnchor.UpperLeft, true, "-1: -1 5 | -11: -1 5 11 20")]
    [InlineData("ABCD: 11", TextAnchor.UpperLeft, true, "-1: -1 5 11 17 23 | -11: -1 5")]
    // a centred line ends early if the next can begin with a phrase
    [InlineData("路路。路路路路", TextAnchor.UpperCenter, true, "-1: 10 16 22 | -11: 7 13 19 25")]
    // odd widths are rounded up
    [InlineData("AB\nA", TextAnchor.UpperCenter, false, "-1: 13 19 | -11: 16")]
    [InlineData("AB\nA", TextAnchor.LowerRight, false, "-11: 28 34 | -21: 34")]
    [InlineData("A", TextAnchor.MiddleLeft, false, "-11: -1")]
    public void Text_is_broken_and_aligned_line_by_line(string text, TextAnchor anchor, bool wraps, string lines)
    {
        font.FillVerts(text, Settings(anchor, wraps), verts);
        var letters = verts.Chunk(4).Where(quad => quad[0].X < quad[1].X).GroupBy(quad => quad[0].Y, quad => quad[0].X);
        Assert.Equal(lines, string.Join(" | ", letters.Select(line =>
            string.Create(CultureInfo.InvariantCulture, $"{line.Key}: {string.Join(' ', line)}"))));
    }

    /// <param name="marked">a text with "|" wherever a line may break without a blank</param>
    [Theory]
    [InlineData("14|路|巴|士|没|有|晚|点。|它|很|擅|长|等|待。")]
    [InlineData("「終|バ|ス」|は、|も|う|出|ま|し|た!")]
    [InlineData("名|次：3。")]
    [InlineData("버스는 늦지 않습니다.")]
    [InlineData("Never late, (not once).")]
    public void Only_Chinese_and_Japanese_lines_may_break_between_characters(string marked)
    {
        Assert.Equal(marked, Mark(marked.Replace("|", ""), LineBreaks.IsAllowed));
    }

    /// <summary>Returns the text with "|" between the characters for which the predicate is true.</summary>
    static string Mark(string text, Func<char, char, bool> isBreak)
    {
        var marked = new StringBuilder().Append(text[0]);
        for (int i = 1; i < text.Length; i++)
        {
            if (isBreak(text[i - 1], text[i]))
                marked.Append('|');

            marked.Append(text[i]);
        }

        return marked.ToString();
    }

    [Theory]
    [InlineData("仮装とは|聞いてない。")]
    [InlineData("売り切れ御免。|また|明日。")]
    [InlineData("路上有人，|还不排队。")]
    public void Phrases_begin_after_particles_and_punctuation(string marked)
    {
        Assert.Equal(marked, Mark(marked.Replace("|", ""), LineBreaks.BeginsPhrase));
    }

    [Theory]
    [InlineData("会心の|一撃が|4倍の|ダメージになる。")]
    [InlineData("濃いお茶を|どうぞ。|終バスです。")]
    public void Japanese_words_keep_their_endings(string marked)
    {
        Assert.Equal(marked, Mark(marked.Replace("|", ""), LineBreaks.BeginsWord));
    }

    static TextGenerationSettings Settings(TextAnchor anchor, bool wraps) => new()
    {
        TextAnchor = anchor,
        Wraps = wraps,
        GenerationExtents = new(40, 30),
        Pivot = new(0, 1),
        Color = Color.White,
    };

    /// <param name="runs">the first letter of each colour</param>
    [Theory]
    [InlineData("A<c=ff0000>B</c>C", "ABC", "0 white, 1 red, 2 white")]
    [InlineData("<c=FF0000>AB</c>", "AB", "0 red")]
    [InlineData("<c=redred>AB</c>", "AB", "0 white")]
    [InlineData("AB<c=ff0000>CD", "AB", "0 white, 2 red")]
    [InlineData("AB<c=ff00", "AB", "0 white")]
    [InlineData("AB<c=", "AB", "0 white")]
    [InlineData("", "", "")]
    public void Colour_tags_are_taken_out_of_a_text_and_kept_as_runs(string text, string expectedText, string runs)
    {
        var actualRuns = new List<ColorRun>();
        BMFont.ParseTextWithColorMarkup(text, out string actualText, Color.White, actualRuns);
        Assert.Equal(expectedText, actualText);
        Assert.Equal(runs, string.Join(", ", actualRuns.Select(run => $"{run.Start} {(run.Color == Color.White ? "white" : "red")}")));
    }

    [Fact]
    public void Colours_stay_on_their_letters_when_a_character_is_left_out()
    {
        font.FillVertsColored("A\r\n<c=ff0000>B</c>C", Settings(TextAnchor.UpperLeft, wraps: false), verts);
        uint red = new Color(1, 0, 0).Premultiplied;
        Assert.Equal([uint.MaxValue, red, uint.MaxValue], verts.Chunk(4).Select(quad => quad[0].Tint));
    }

    [Fact]
    public void A_broken_descriptor_leaves_the_font_as_it_was()
    {
        Assert.Equal(new Fonts.Rectangle(1, 2, 3, 4), font.FontFile!.Info.Padding);
        Assert.ThrowsAny<Exception>(() => font.Init("<font><info/></font>"u8.ToArray()));
        Assert.Equal(7, font.GetCharWidth('A'));
        Assert.Null(font.GetFontChar('Z'));
        font.Release();
        Assert.Equal(7, font.GetCharWidth('A'));
    }
}
