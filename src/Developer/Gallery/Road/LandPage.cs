namespace Skelmoor.Debugging;

/// <summary>A fight in a mission's scenery, to check whether figures stand out against it.</summary>
sealed class LandPage(int missionId) : BattlePage
{
    /// <summary>Three missions of each set, which show all its ground pictures and skylines.</summary>
    static readonly int[] missions =
        [.. Enumerable.Range(1, 8).SelectMany(set => new[] { set * 100 + 3, set * 100 + 8, set * 100 + 10 })];

    static readonly CreatureType[] deck = [CreatureType.h_naked, CreatureType.h_cop, CreatureType.h_farmer, CreatureType.h_builder];

    public static IEnumerable<NamedPage> Pages => CreatePages("land", missions, mission => new LandPage(mission));

    public override double ScreenshotDelaySeconds => 12;

    public override void Build()
    {
        StartBattle(missionId, deck);
        for (int i = 0; i < deck.Length; i++)
            GameController.Instance.LeftTeam.Spawner.SpawnUnit(new Spawner.Options(deck[i], -150 - 10 * i, 10 + 24 * i, level: 1));
    }
}
