/*
 * Serves two commands for a mission: one returns its decks as gzipped binary data, the other
 * submits a new one. Handle rejects unknown missions before it looks at the command. Submitted
 * decks are parsed, validated and kept as Base64 text in the store, and GetDecks decodes them
 * again and merges them with the found decks.
 */
using System.IO.Compression;
using System.Net;
using System.Text.Json.Nodes;
using Skelmoor.Services.KORVDex;

namespace Skelmoor.Services;

/// <summary>
/// Returns the decks that won a mission, those with the most stars first: the <see cref="FoundDeck"/>s under invented names, and the most
/// recently submitted ones.
/// </summary>
public sealed class TopDecksFunction
{
    public const string Name = "KORV-Dex";

    const int MaxStoredDecks = 5;
    const int MaxNickLength = 64, MaxUnits = 6, MaxLevel = 13, BuffTypeCount = 3;

    sealed record Request(string Cmd, RequestData Data);

    sealed record RequestData(int Id, string? Deck = null);

    sealed class State
    {
        /// <summary>The decks of each mission in Base64, newest first.</summary>
        public Dictionary<int, List<string>> Decks { get; init; } = [];
    }

    readonly ServiceStore<State> store = new("topdecks");

    internal static void Start() => CloudFunctions.Register(Name, new TopDecksFunction().Handle);

    byte[] Handle(JsonObject json)
    {
        var (command, data) = ServiceJson.Read<Request>(json);
        // The lookup only contains missions with at least one found deck, so decks can't be
        // submitted for others either.
        ServiceException.ThrowUnless(FoundDeck.ByMission.Contains(data.Id), "Unknown mission", HttpStatusCode.NotFound);

        return command switch
        {
            "GetDecks" => GetDecks(data.Id),
            "PutDeck" => PutDeck(data.Id, data.Deck ?? ""),
            _ => throw new ServiceException(HttpStatusCode.BadRequest, "Unknown command"),
        };
    }

    byte[] GetDecks(int mission)
    {
        FoundDeck[] foundDecks = [.. FoundDeck.ByMission[mission]];
        string[] nicks = Nicknames.GetRandom(foundDecks.Length, seed: mission);
        var namedDecks = foundDecks.Zip(nicks, (deck, nick) => deck.ToDeck(nick));
        // The sort is stable, so among equal stars submitted decks precede found ones. Submitted
        // decks with 3 and 2 stars and a found one with 3 are returned as submitted 3, found 3,
        // submitted 2.
        var all = new TopDecks([.. GetSubmitted(mission).Concat(namedDecks).OrderByDescending(it => it.Stars)]);

        var bytes = new MemoryStream();
        // The gzip stream must be closed before the bytes are taken, as it writes its last block
        // and trailer only then.
        using (var gzip = new GZipStream(bytes, CompressionLevel.Fastest))
            all.WriteToStream(gzip);

        return bytes.ToArray();
    }

    IEnumerable<TopDecks.Deck> GetSubmitted(int mission)
    {
        var storedDecks = store.GetState().Decks.GetValueOrDefault(mission) ?? [];
        // Stored texts that can't be read are left out, so one of them doesn't spoil the whole
        // answer.
        return storedDecks.Select(TryRead).OfType<TopDecks.Deck>();
    }

    byte[] PutDeck(int mission, string text)
    {
        if (TryRead(text) is not { } deck || !IsValid(deck))
            throw new ServiceException(HttpStatusCode.BadRequest, "Invalid deck");

        // Encoding the parsed deck again, rather than keeping the sent text, gives equal decks
        // equal texts: buffs are sorted and surplus bytes are gone. The duplicate check below
        // relies on that.
        string deckText = deck.ToBase64String();
        store.Update(state =>
        {
            var decks = state.Decks.GetValueOrDefault(mission) ?? [];
            ServiceException.ThrowUnless(!decks.Contains(deckText), "Deck is already known", HttpStatusCode.Conflict);
            // The new deck and the first four old ones make five, so the oldest drops out of a
            // full list.
            state.Decks[mission] = [deckText, .. decks.Take(MaxStoredDecks - 1)];
        });

        // An empty answer would count as a failure.
        return "{}"u8.ToArray();
    }

    /// <param name="text">null if the service's file contains one</param>
    static TopDecks.Deck? TryRead(string? text)
    {
        try
        {
            return TopDecks.Deck.FromBase64String(text ?? "");
        }
        catch (Exception error) when (TopDecks.IsMalformed(error))
        {
            return null;
        }
    }

    static bool IsValid(TopDecks.Deck deck)
    {
        bool isNickValid = deck.Nick.Length is > 0 and <= MaxNickLength && !deck.Nick.Any(char.IsControl);
        // Types 4, 4 and 7 have two distinct values among three units, so they count as
        // duplicates.
        bool hasDuplicates = deck.Units.DistinctBy(it => it.Type).Count() < deck.Units.Count;
        return isNickValid && !hasDuplicates && deck.Units.Count is > 0 and <= MaxUnits
            && deck.Units.All(it => it.Level <= MaxLevel)
            && deck.Buffs.Keys.All(type => type < BuffTypeCount);
    }
}
