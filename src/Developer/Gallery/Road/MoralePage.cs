using static Skelmoor.CreatureType;

namespace Skelmoor.Debugging;

/// <summary>A person who faces a crowd alone panics. With friends at his side, he doesn't.</summary>
/// <param name="people">the people who face the crowd</param>
sealed class MoralePage(params CreatureType[] people) : BattlePage
{
    const int MissionId = 102;
    const float PeopleX = -70, CrowdX = -30, Spacing = 11;

    static readonly CreatureType[] crowd = [z_naked, z_naked, z_puke, z_naked];

    public static IEnumerable<NamedPage> Pages =>
    [
        new("morale:alone", () => new MoralePage(h_builder)),
        new("morale:together", () => new MoralePage(h_builder, h_naked, h_farmer)),
    ];

    public override double ScreenshotDelaySeconds => 1.5;

    public override void Build()
    {
        StartBattle(MissionId, people);
        foreach (var (i, person) in people.Index())
            SpawnUnit(person, PeopleX - i * Spacing, 20 + 25 * i);

        foreach (var (i, enemy) in crowd.Index())
            SpawnUnit(enemy, CrowdX + i * Spacing, 15 + 20 * i);
    }
}
