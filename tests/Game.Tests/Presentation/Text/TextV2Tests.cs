using Skelmoor.KORV;

namespace Skelmoor.Tests;

public sealed class TextV2Tests : EngineTest
{
    static TextV2 Add(string words, float width, BMFont? font = null)
    {
        var container = new SceneObject("text");
        container.Add<Rect>().SizeDelta = new(width, 20);
        return container.Add(new TextV2 { Font = font ?? PlainFont.Create(), Text = words });
    }

    /// <summary>Each letter is 6 wide. So is a dot, which this font draws as a question mark.</summary>
    [Theory]
    [InlineData(29, "ABCDA")]
    [InlineData(28, "A...")]
    [InlineData(17, "...")]
    [InlineData(16, "AB")]
    [InlineData(4, "")]
    public void Text_that_does_not_fit_ends_in_dots(float width, string shown)
    {
        var text = Add("ABCDA", width);
        text.HorizontalOverflow = HorizontalWrapModeV2.TruncateAndAddDots;
        Assert.Equal(shown, text.GetTruncatedText(text.Text));
        Assert.Equal(shown.Length, text.GetActualPrintedLettersCount());
    }

    [Fact]
    public void Only_the_first_letters_are_drawn_each_with_its_outline()
    {
        var text = Add("AB CD", 100);
        Assert.Equal(5, CountDrawn(text));
        text.DrawNLetters(2);
        Assert.Equal(2, CountDrawn(text));

        // the outline is a second copy of each letter
        text.OutlineColor = Color.Black;
        Assert.Equal(4, CountDrawn(text));
        text.Text = "A";
        Assert.Equal(2, CountDrawn(text));
        text.Font = null;
        Assert.Equal(0, CountDrawn(text));
    }

    static int CountDrawn(Graphic graphic)
    {
        var batch = new SpriteBatch();
        graphic.Draw(batch);
        return batch.Count;
    }

    /// <param name="correction">what the game adds to the line spacing of this font</param>
    [Theory]
    [InlineData("Eu.Arial10.bmfont", -3)]
    [InlineData("Ko.Arial10.bmfont", -4)]
    [InlineData("Zhs.Arial10.bmfont", -5)]
    [InlineData("Eu.Impact15.bmfont", 0)]
    public void A_wrapped_text_is_as_high_as_its_lines(string font, int correction)
    {
        var text = Add("AB CD", 20, PlainFont.Create(font));
        text.LineSpacing = 4;
        Assert.Equal(10 + 4 + correction + 10, text.PreferredHeight);
        Assert.Equal(5 + 6 + 3 + 6 + 6, text.PreferredWidth);
    }

    /// <param name="unbalancedWidth">width of the longest line if each line is filled</param>
    /// <param name="balancedWidth">width of the longest line if all have a similar length</param>
    [Theory]
    [InlineData("AB AB AB AB", 45, 43, 28)]
    [InlineData("AB AB", 45, 28, 28)]
    [InlineData("ABABAB A", 40, 37, 37)]
    public void Balanced_lines_are_as_short_as_possible(string words, float width, float unbalancedWidth, float balancedWidth)
    {
        var text = Add(words, width);
        text.Alignment = TextAnchor.MiddleCenter;

        float before = text.TextBounds.Width;
        text.HasBalancedLines = true;
        Assert.Equal((unbalancedWidth, balancedWidth), (before, text.TextBounds.Width));
    }

    [Fact]
    public void A_typer_prints_all_letters_and_reports_its_end_once()
    {
        var text = Add("ABCD", 100);
        int completions = 0;
        var typer = text.Object.Add(new TextV2Typer { DontPrintOnEnable = true });
        typer.BeginTyping(() => completions++);
        Assert.Equal(1, CountDrawn(text));
        Frames(9);
        Assert.Equal(3, CountDrawn(text));
        Frames(10);
        Assert.Equal((4, 1), (CountDrawn(text), completions));

        // skipping shows all letters, and reports no end
        typer.BeginTyping(() => completions++);
        typer.SkipPrint();
        Frames(30);
        Assert.Equal((4, 1), (CountDrawn(text), completions));

        // slow frames don't make the speech slower
        typer.BeginTyping();
        Frames(2, steps: 9);
        Assert.Equal(4, CountDrawn(text));
    }

    [Theory]
    [InlineData(false, 9)]
    [InlineData(true, 10)]
    public void An_outline_draws_copies_behind_the_picture(bool hasDownShadow, int quadCount)
    {
        var mesh = new List<Vertex> { new(), new() { X = 1 }, new() { X = 1, Y = 1 }, new() { Y = 1 } };
        var own = mesh.ToArray();
        new OutlineV2 { FatShadow = true, Bold = 3, ExtraDownShadow = hasDownShadow }.ModifyMesh(mesh);
        Assert.Equal(quadCount * 4, mesh.Count);
        Assert.Equal(own, mesh[^4..]);
        // the sixth copy is shifted to the upper left
        Assert.Equal((-3, 3), (mesh[5 * 4].X, mesh[5 * 4].Y));
    }
}
