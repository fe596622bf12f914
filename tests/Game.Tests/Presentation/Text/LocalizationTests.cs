using System.Globalization;
using System.Text;

namespace Skelmoor.Tests;

public sealed class LocalizationTests : EngineTest
{
    /// <summary>"$" refers to the text of another key, and "######" separates the parts of a text.</summary>
    const string Table = """
        {
          "yes": { "en": "Yes", "fr": "Oui" },
          "agree": { "en": "$yes", "fr": "unused" },
          "sure": { "en": "$agree", "fr": "" },
          "price": { "en": "Price", "fr": "$5" },
          "half": { "en": "Half", "fr": "" },
          "round": { "en": "$about", "fr": "x" },
          "about": { "en": "$round", "fr": "x" },
          "lost": { "en": "$nowhere", "fr": "x" },
          "odd": 7,
          "halves": { "en": "A######B", "fr": "A" }
        }
        """;

    readonly LocalizationManager texts = new();

    bool Load(string json, Language language = Language.English) => texts.Apply(Encoding.UTF8.GetBytes(json), language);

    [Theory]
    [InlineData(Language.English, "Tickets, please", "TICKETS, PLEASE")]
    [InlineData(Language.Turkish, "Işık istasyonu: bilet", "IŞIK İSTASYONU: BİLET")]
    [InlineData(Language.German, "Straße", "STRASSE")]
    [InlineData(Language.Russian, "Ёлка", "ЁЛКА")]
    public void Capitals_follow_the_language(Language language, string text, string capitals) =>
        Assert.Equal(capitals, text.ToLocalUpper(language));

    [Theory]
    [InlineData("yes", "Yes", "Oui")]
    [InlineData("sure", "Yes", "Oui")]
    [InlineData("price", "Price", "$5")]
    [InlineData("half", "Half", "#half#")]
    [InlineData("lost", "#nowhere#", "#nowhere#")]
    [InlineData("odd", "#odd#", "#odd#")]
    public void A_text_is_found_by_its_key(string key, string english, string french)
    {
        Assert.True(Load(Table));
        Assert.Equal(english, texts.Get(key));
        // two keys that refer to each other have no text
        Assert.StartsWith("#", texts.Get("round"));
        Assert.True(Load(Table, Language.French));
        Assert.Equal(french, texts.Get(key));
    }

    [Fact]
    public void A_missing_key_shows_itself_and_is_logged_once()
    {
        Load("""{ "a": { "en": "A" } }""");
        Assert.Equal("menu.1", texts.Get("menu.{0}", 1));
        Assert.Equal(["menu.1"], texts.GetSplit("menu.1"));
        Assert.Equal(["translation not found for key: menu.1"], Lines.Where(line => line.Contains("menu.1")));
        TakeErrorLines("menu.1");
    }

    [Theory]
    [InlineData("{ \"yes\": { \"en\": \"Y")]
    [InlineData("[]")]
    [InlineData("")]
    public void A_broken_table_keeps_the_old_one(string broken)
    {
        Load(Table);
        Assert.False(Load(broken));
        Assert.Equal("Yes", texts.Get("yes"));
        Assert.Equal(["A", "", "B"], texts.GetSplit("halves"));
        Assert.Equal(["half", "halves"], texts.GetGroupKeys("hal"));
        Assert.Contains(Lines, line => line.StartsWith("Cannot open localization: "));
        TakeErrorLines("Cannot open localization");
    }

    [Theory]
    [InlineData("de-AT", LanguageCode.de)]
    [InlineData("pt-PT", LanguageCode.br)]
    [InlineData("zh", LanguageCode.zhs)]
    [InlineData("zh-TW", LanguageCode.zht)]
    [InlineData("la", LanguageCode.en)]
    public void A_new_player_starts_in_the_language_of_the_system(string systemCulture, LanguageCode language) =>
        Assert.Equal(language, LocalizationManager.GetLanguageCode(CultureInfo.GetCultureInfo(systemCulture)));

    [Theory]
    [InlineData("fr", LanguageCode.fr)]
    [InlineData("ZH", LanguageCode.zhs)]
    [InlineData("3", null)]
    [InlineData("Count", null)]
    [InlineData(null, null)]
    public void A_stored_language_is_read_and_an_unknown_one_is_ignored(string? storedCode, LanguageCode? language) =>
        Assert.Equal(language, LocalizationManager.LocalSaveData.Parse(storedCode));
}
