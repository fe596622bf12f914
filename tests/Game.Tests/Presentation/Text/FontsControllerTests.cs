using static Skelmoor.FontsController;

namespace Skelmoor.Tests;

public sealed class FontsControllerTests : EngineTest
{
    readonly FontsController fonts;

    public FontsControllerTests()
    {
        Assets.Load();
        fonts = new FontsController();
        new SceneObject("game").Add<Game>();
    }

    [Fact]
    public void A_text_takes_the_font_of_its_family_for_the_players_language()
    {
        // before a language is chosen, a text keeps the font that it was given
        var plain = PlainFont.Create();
        Assert.Same(plain, Add(new TextV2 { Font = plain }).Font);
        Assert.Throws<InvalidOperationException>(() => fonts.GetFont(plain.Family));

        fonts.CurrentLibraryType = GetLibraryTypeByLanguageCode(LanguageCode.tr);
        Assert.Same(fonts.DefaultLibrary.Impact15, Add(new TextV2 { Font = plain }).Font);
        Assert.Same(plain, Add(new TextV2 { Font = plain, DenyFontReplacing = true }).Font);

        // fonts in use aren't unloaded
        fonts.TryUnloadLibrary(FontsLibraryType.Eu);
        Assert.Same(fonts.DefaultLibrary, fonts.GetLibrary(FontsLibraryType.Eu));
    }

    [Theory]
    [InlineData("홍길동", LanguageCode.ko)]
    [InlineData("佐々木翔", LanguageCode.ja)]
    [InlineData("สมชาย", LanguageCode.en)]
    public void A_name_in_another_script_takes_its_font_if_there_is_one(string name, LanguageCode language)
    {
        if (!CanShow(language))
            return;

        fonts.CurrentLibraryType = DefaultLibraryType;
        var text = Add(new TextV2 { Font = fonts.DefaultLibrary.Impact15, Text = "Ann" });
        text.Text = name;

        // the list of languages unloads fonts when it closes
        var script = GetLibraryTypeByLanguageCode(language);
        fonts.TryUnloadLibrary(script);
        Assert.Same(fonts.GetLibrary(script).Impact15, text.Font);

        text.Text = "Ann";
        Assert.Same(fonts.DefaultLibrary.Impact15, text.Font);
    }

    static TextV2 Add(TextV2 text) => new SceneObject("text").Add(text);

    /// <summary>A missing letter would leave gaps in some languages.</summary>
    [Fact]
    public void All_families_have_Latin_Turkish_and_Cyrillic_letters()
    {
        for (var family = BMFont.FontFamily.Arial10; family < BMFont.FontFamily.Count; family++)
        {
            var font = fonts.DefaultLibrary.GetFont(family)!;
            Assert.All("Aşıİğ çßñœ ЁжъЩ 0…?", letter => Assert.NotNull(font.GetFontChar(letter)));
        }
    }

    [Theory]
    [InlineData(LanguageCode.en, "ΈλενηNguyễnƏliҚуат")]
    [InlineData(LanguageCode.zhs, "陈婷怡")]
    [InlineData(LanguageCode.zht, "黃雅婷")]
    [InlineData(LanguageCode.ja, "佐々木翔１")]
    [InlineData(LanguageCode.ko, "홍길동")]
    public void A_players_name_is_shown_even_if_no_text_has_its_letters(LanguageCode language, string name)
    {
        // missing if the game was built on a machine without a typeface for it
        if (!CanShow(language))
            return;

        var font = fonts.GetLibrary(GetLibraryTypeByLanguageCode(language)).Impact15!;
        Assert.All(name, letter => Assert.NotNull(font.GetFontChar(letter)));
        // not every graphics card supports larger textures
        Assert.InRange(Math.Max(font.Page!.Width, font.Page.Height), 1, 4096);
    }
}
