using System.Text;
using Skelmoor.Engine;
using Skelmoor.Services.KORVDex;

namespace Skelmoor.Services;

/// <summary>A deck with which the workbench's player won a mission, and everything needed to repeat that battle.</summary>
/// <param name="Level">the level of every card</param>
/// <param name="Cards">the numbers of the creature types</param>
public sealed record FoundDeck(int Mission, int Seed, int Stars, int BusLevel, int Level, int[] Cards)
{
    /// <summary>The file in the content folder. Each line contains one deck: the values of this record, in order.</summary>
    public const string File = "services/topdecks.txt";

    static ILookup<int, FoundDeck>? byMission;

    public static ILookup<int, FoundDeck> ByMission => byMission ??= Encoding.UTF8.GetString(Assets.ReadBytes(File)).Split('\n')
        .Select(line => line.Split('#')[0].Trim())
        .Where(line => line != "")
        .Select(Parse)
        .ToLookup(it => it.Mission);

    /// <exception cref="FormatException">one of its words isn't a number</exception>
    public static FoundDeck Parse(string line)
    {
        int[] numbers = [.. line.Split(' ').Select(word => ContentNumber.ParseInt(word))];
        return new FoundDeck(numbers[0], numbers[1], numbers[2], numbers[3], numbers[4], numbers[5..]);
    }

    public override string ToString() => string.Join(' ', [Mission, Seed, Stars, BusLevel, Level, .. Cards]);

    internal TopDecks.Deck ToDeck(string nick)
    {
        var units = Cards.Select(type => new TopDecks.Unit((byte)type, (byte)Level, Skin: 0));
        // The enumeration starts with one star at 0.
        var stars = (TopDecks.StarsEnum)(Stars - 1);
        return new TopDecks.Deck(nick, PvpRank: 0, [.. units], Buffs: [], stars);
    }
}
