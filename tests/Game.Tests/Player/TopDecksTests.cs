using System.IO.Compression;
using Skelmoor.Services;
using Skelmoor.Services.KORVDex;

namespace Skelmoor.Tests;

public sealed class TopDecksTests : EngineTest
{
    const int Mission = 107;

    static readonly TopDecks.Deck playerDeck = new(
        "Me", PvpRank: 4, Units: [new(Type: 1, Level: 2, Skin: 0), new(Type: 101, Level: 1, Skin: 0)],
        Buffs: new() { [2] = 1, [0] = 3 }, TopDecks.StarsEnum.Three);

    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("skelmoor-topdecks");

    static TopDecksManager Manager => TopDecksManager.Instance;

    public TopDecksTests()
    {
        FreshStart.LoadContent();
        ServicesFolder.Path = folder.FullName;
        AWSManager.Instance.Init();
    }

    public override void Dispose()
    {
        folder.Delete(recursive: true);
        base.Dispose();
    }

    /// <summary>Sends a request, and returns its answer, which comes from another thread.</summary>
    static T WaitForAnswer<T>(Action<Action<T>> ask) where T : class
    {
        T? answer = null;
        ask(it => answer = it);

        for (int i = 0; i < 5000 && answer == null; i++)
        {
            Frames(1);
            Thread.Sleep(1);
        }

        return answer!;
    }

    static TopDecksManager.GetDecksResult Get(int mission = Mission) =>
        WaitForAnswer<TopDecksManager.GetDecksResult>(cb => Manager.GetDecks(mission, cb));

    static string? Put(TopDecks.Deck deck, int mission = Mission) =>
        WaitForAnswer<TopDecksManager.PutDeckResult>(cb => Manager.PutDeck(mission, deck, cb)).Error;

    [Fact]
    public void A_deck_is_sent_in_a_fixed_binary_form()
    {
        // lengths come before the name, the units and the buffs; the stars are counted from 0
        byte[] bytes = [2, (byte)'M', (byte)'e', 4, 2, 1, 2, 0, 101, 1, 0, 2, 0, 3, 2, 1, 2];
        Assert.Equal(bytes, Convert.FromBase64String(playerDeck.ToBase64String()));
        Assert.Equal(playerDeck.ToBase64String(), TopDecks.Deck.FromBase64String(Convert.ToBase64String(bytes)).ToBase64String());
        // a length of 200 takes two bytes
        Assert.Equal([0xC8, 1], Convert.FromBase64String((playerDeck with { Nick = new string('x', 200) }).ToBase64String())[..2]);
    }

    [Fact]
    public void Every_mission_has_decks_of_known_cards_and_five_when_there_are_enough_cards()
    {
        var cards = UnitsManager.Instance.HumanUnits.Select(it => (int)it.UnitId).ToHashSet();
        // the arena's road counts as a mission; on the map, its list of decks would be empty
        Assert.All(MissionsStorage.Instance.Missions.Values.Where(it => it.Id != PVPManager.PVPMissionId), mission =>
        {
            var decks = FoundDeck.ByMission[mission.Id].ToList();
            Assert.InRange(decks.DistinctBy(it => string.Join(' ', it.Cards)).Count(), mission.Id <= 104 ? 1 : 5, 5);
            Assert.All(decks, deck => Assert.Subset(cards, deck.Cards.ToHashSet()));
        });
    }

    [Fact]
    public void Nicknames_are_short_and_unique()
    {
        Assert.Distinct(Nicknames.All);
        Assert.All(Nicknames.All, name => Assert.InRange(name.Length, 3, 18));
    }

    [Fact]
    public void Only_the_latest_of_two_requests_is_answered_and_its_answer_is_cached_until_a_deck_is_sent()
    {
        bool isFirstAnswered = false;
        Manager.GetDecks(Mission, _ => isFirstAnswered = true);

        var result = Get();
        Assert.Equal((false, 5), (isFirstAnswered, result.TopDecks!.Decks.Count));

        // from the cache
        Assert.Null(Get().Response);

        Assert.Null(Put(playerDeck));

        var decks = Get().TopDecks!.Decks;
        Assert.Equal((6, "Me"), (decks.Count, decks[0].Nick));
    }

    [Fact]
    public void An_invalid_or_repeated_deck_is_refused_and_changes_nothing()
    {
        Assert.Null(Put(playerDeck));

        TopDecks.Deck[] refused =
        [
            playerDeck, // a second time
            playerDeck with { Nick = "" },
            playerDeck with { Units = [] },
            playerDeck with { Units = [new(1, 200, 0)] },
            playerDeck with { Units = [new(1, 1, 0), new(1, 1, 0)] },
            playerDeck with { Buffs = new() { [9] = 1 } },
            playerDeck with { Stars = (TopDecks.StarsEnum)3 },
        ];
        Assert.All(refused, deck => Assert.NotNull(Put(deck)));
        Assert.NotNull(Put(playerDeck, mission: 999));
        Assert.Equal("Invalid missionId 999", Get(999).Error);

        // after a restart, the service still has the decks
        LocalServices.Start();
        Assert.Equal(6, Get().TopDecks!.Decks.Count);
    }

    /// <param name="record">the number of decks, and then each deck; the first of these has none, and is valid</param>
    [Theory]
    [InlineData(new byte[] { 0 }, true, null)]
    [InlineData(new byte[] { 1, 1, 65, 0, 0, 0, 3 }, true, "Invalid response")]
    [InlineData(new byte[] { 2, 1, 65, 0, 0, 0, 1 }, true, "Invalid response")]
    [InlineData(new byte[] { 1, 1, 65, 0, 0, 0, 1, 0, 0, 0, 0, 0 }, false, "Invalid response")]
    public void An_invalid_answer_is_an_error_and_is_not_cached(byte[] record, bool isPacked, string? error)
    {
        var packed = new MemoryStream();
        using (var zip = new GZipStream(packed, CompressionLevel.Fastest))
            zip.Write(record);

        CloudFunctions.Register(TopDecksFunction.Name, _ => isPacked ? packed.ToArray() : record);
        Assert.Equal(error, Get().Error);
        Assert.Equal(error != null, Get().Response != null);
    }
}
