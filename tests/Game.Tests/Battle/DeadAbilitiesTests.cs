namespace Skelmoor.Tests;

public sealed class DeadAbilitiesTests : BattleTest
{
    static string Abilities(params CreatureType[] units)
    {
        var templates = units.Select(static it => UnitsManager.Instance.GetCreature(it)!).ToArray();
        var found = units.Length == 1
            ? UnitAbilitiesManager.GetAbilitiesForUnit(templates[0])
            : UnitAbilitiesManager.GetAbilitiesForBundle(templates);
        return string.Join(' ', found.Select(static it => it.Id));
    }

    [Fact]
    public void Abilities_are_told_from_templates_specials_first()
    {
        Assert.StartsWith("HeadStart SilentKill DoubleAttack", Abilities(CreatureType.h_agent));
        Assert.Contains("Resurrection", Abilities(CreatureType.h_glenn));
        Assert.DoesNotContain("Resurrection", Abilities(CreatureType.h_naked));

        string shared = Abilities(CreatureType.item_red_barrel, CreatureType.item_red_barrel, CreatureType.item_barrel);
        Assert.Contains("Drop", shared);
        Assert.DoesNotContain("FireDamage", shared);
    }
}
