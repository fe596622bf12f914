namespace Skelmoor.Tests;

/// <summary>How the configuration of a creature is read and checked.</summary>
public sealed class CreatureRowTests : RosterTest
{
    /// <summary>Fields that are added to a valid row, and the reported fault.</summary>
    [Theory]
    [InlineData(""" "cost": 20 """, "")]
    [InlineData(""" "rageCost": 3, "push": "2 30", "freeze": "Fire Melee;2;0.5", "visRadius": 400, "priorityTargets": "z_base" """, "")]
    // any other field, so that there is no cost
    [InlineData(""" "UpgradeCategory": "" """, "unit_h_cop.cost: exactly one of cost and rageCost is needed")]
    [InlineData(""" "cost": 20, "rageCost": 3 """, "unit_h_cop.cost: exactly one of cost and rageCost is needed")]
    [InlineData(""" "cost": 20, "push": "1 2 3" """,
        "unit_h_cop.push: \"1 2 3\" is not a valid push \"critical\" or \"common critical\": Invalid push format at: 1 2 3")]
    [InlineData(""" "cost": 20, "freeze": "Fire;2" """,
        "unit_h_cop.freeze: \"Fire;2\" is not a valid freeze \"Melee;2;0.5\": expected three parts: kinds of damage, seconds, strength")]
    [InlineData(""" "cost": 20, "fireResist": 1.5 """, "unit_h_cop.fireResist: 1.5 should be 0 to 1")]
    [InlineData(""" "cost": 20, "moveSpeed": -1 """, "unit_h_cop.moveSpeed: Speed is negative -1")]
    [InlineData(""" "cost": 20, "UpgradeCategory": "Gold" """, "unit_h_cop.UpgradeCategory: Gold is not a valid CreatureUpgradeCategory")]
    [InlineData(""" "cost": 20, "rising": "z_monk 1 0", "cardOpening": "", "cardAction": "Aim:0.1 Melee+Saw", "skinWeapon": "2 Nailgun" """,
        "")]
    [InlineData(""" "cost": 20, "rising": "z_nobody 2" """,
        "unit_h_cop.rising: \"z_nobody 2\" is not a valid rising \"z_undead 5\": there is no CreatureType \"z_nobody\"")]
    [InlineData(""" "cost": 20, "cardAction": "Melee+Bell" """,
        "unit_h_cop.cardAction: \"Melee+Bell\" is not a valid list of clips \"Aim:0.1 Melee+Saw\": there is no Effect \"Bell\"")]
    [InlineData(""" "cost": 20, "WeaponName": "Pistol", "charges": 1 """, "key unit_h_cop.bulletDamage not found")]
    public void An_invalid_row_is_reported(string fields, string fault)
    {
        var table = Table($$"""{ "unit_h_cop": { {{Body}}, {{fields}} } }""");
        new UnitsManager().LoadItems(table);
        Assert.Equal(fault, table.Report.Faults.Select(it => it.ToString()).FirstOrDefault(""));
        Assert.Equal(fault != "", table.Report.HasFatalFault);
    }

    [Fact]
    public void A_creature_that_never_appears_is_removed_after_all_rows_are_read()
    {
        var roster = new UnitsManager();
        roster.LoadItems(Table($$"""{ "unit_h_cop": { {{Body}}, "cost": 20 }, "unit_z_cop": { {{Body}}, "rageCost": 4 } }"""));
        Assert.Equal([CreatureType.h_cop, CreatureType.z_cop], roster.Creatures.Select(it => it.UnitId));
        roster.PostLoadItems();
        Assert.Equal([CreatureType.z_cop], roster.Creatures.Select(it => it.UnitId));
    }
}
