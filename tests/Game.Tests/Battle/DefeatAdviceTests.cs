using static Skelmoor.CreatureType;
using static Skelmoor.DefeatAdvice;

namespace Skelmoor.Tests;

/// <summary>The hints after a defeat about what the deck lacked, in the game's own missions.</summary>
public sealed class DefeatAdviceTests : EngineTest
{
    public DefeatAdviceTests() => FreshStart.LoadContent();

    /// <summary>What the player could bring instead: a shooter, a melee fighter and an item.</summary>
    static readonly CreatureType[] ownedUnits = [h_judi, h_jailer, item_barrel];

    static int GetLevel(CreatureType card) => 1;

    /// <param name="aloneShare">share of the time on the road in which the player had only one person there</param>
    [Theory]
    [InlineData(402, 0, Advice.Hands, h_cop, h_farmer, h_builder, item_medkit)]
    [InlineData(402, 0, Advice.None, h_naked, h_builder, item_medkit)]
    [InlineData(412, 0, Advice.Hands, h_cop, h_farmer, h_charlotte, h_sniper, h_builder)]
    [InlineData(412, 0, Advice.None, h_cop, h_farmer, h_naked, h_welder, h_builder, item_medkit)]
    [InlineData(406, 0, Advice.MoreGuns, h_naked, h_builder, h_cop, item_medkit)]
    [InlineData(406, 0.3, Advice.MoreGuns, h_naked, h_builder, h_cop, item_medkit)]
    [InlineData(406, 0.7, Advice.MoreGuns, h_naked, h_builder, h_cop, item_medkit)]
    [InlineData(406, 0.7, Advice.Company, h_naked, h_farmer, h_cop, item_medkit)]
    [InlineData(609, 0.3, Advice.SecondGun, h_naked, h_builder, h_cop, item_medkit)]
    [InlineData(406, 0, Advice.None, h_farmer, h_builder, h_cop, item_medkit)]
    [InlineData(107, 0, Advice.Guns, h_naked, h_builder, item_medkit)]
    [InlineData(107, 0, Advice.SecondGun, h_naked, h_builder, h_cop, item_medkit)]
    [InlineData(107, 0.3, Advice.Company, h_naked, h_builder, h_cop, item_medkit)]
    [InlineData(107, 0.7, Advice.Guns, h_naked, item_medkit)]
    [InlineData(107, 0.3, Advice.Guns, h_naked, item_medkit)]
    [InlineData(107, 0, Advice.RoofRack, h_farmer, h_builder, h_cop)]
    [InlineData(811, 0, Advice.None, h_farmer, h_cop, h_charlotte, h_builder)]
    [InlineData(202, 0, Advice.NoFire, h_farmer, h_builder, h_cop, h_naked, item_medkit, item_molotov)]
    [InlineData(202, 0, Advice.None, h_swat, h_builder, h_cop, h_naked, item_medkit, item_red_barrel)]
    [InlineData(107, 0, Advice.None, h_farmer, h_builder, h_cop, h_naked, item_medkit, item_molotov)]
    public void The_hint_after_a_defeat_names_what_the_deck_lacked_for_that_mission(
        int mission, double aloneShare, Advice advice, params CreatureType[] deck) =>
        Assert.Equal(advice, Choose(MissionsStorage.Instance.Missions[mission], deck, ownedUnits, aloneShare, GetLevel));

    [Theory]
    [InlineData(402, h_cop, h_farmer, h_builder)]
    [InlineData(406, h_naked, h_builder, h_cop)]
    [InlineData(107, h_naked)]
    [InlineData(202, h_farmer, h_builder, h_cop, h_naked, item_medkit, item_molotov)]
    public void The_hint_after_a_defeat_never_names_units_that_the_player_does_not_own(int mission, params CreatureType[] deck) =>
        Assert.Equal(Advice.None, Choose(MissionsStorage.Instance.Missions[mission], deck, alternatives: [], aloneShare: 0, GetLevel));

    [Theory]
    [InlineData(3, Advice.Guns)]
    [InlineData(2, Advice.None)]
    public void A_shooter_is_only_advised_if_he_has_at_least_the_level_of_the_weakest_person_in_the_deck(int level, Advice advice)
    {
        var mission = MissionsStorage.Instance.Missions[107];
        Assert.Equal(advice, Choose(mission, [h_naked, h_builder, item_medkit], [h_judi], aloneShare: 0, GetLevelInDeck));

        int GetLevelInDeck(CreatureType card) => card switch
        {
            h_judi => level,
            h_naked => 3,
            _ => 6,
        };
    }

    [Fact]
    public void A_missions_enemies_and_their_dangers_are_read_from_its_waves()
    {
        var enemies = MissionEnemies.From(MissionsStorage.Instance.Missions[109]);
        Assert.Equal([z_boomer, z_naked], enemies.Kinds);
        // skeletons climb out of the road and aren't in any wave
        Assert.Equal(z_skeleton, MissionEnemies.From(MissionsStorage.Instance.Missions[203]).Kinds[^1]);
        Assert.InRange(enemies.GetShare(Peril.Bursts), 0.5, 0.99);
        Assert.Equal([Peril.BlowsItselfUp, Peril.Quick], Perils.Get(UnitsManager.GetTemplate(z_kamikaze)));
    }

    [Fact]
    public void A_missions_enemies_include_its_captain_and_those_in_its_van_until_that_was_opened()
    {
        FreshStart.LoadPlayer();
        Assert.Contains(b_cap, KindsAt(504));
        Assert.Contains(z_chinese, KindsAt(307));
        MissionsStorage.Instance[307].SetExtraCarOpen("Van");
        Assert.DoesNotContain(z_chinese, KindsAt(307));

        static IReadOnlyList<CreatureType> KindsAt(int mission) => MissionEnemies.From(MissionsStorage.Instance.Missions[mission]).Kinds;
    }
}
