namespace Skelmoor;

public partial class UnitReplics
{
    /// <summary>The occasions on which a unit says a line. The misspelt "ShellNot" stays, because names of members never change.</summary>
    public enum ReplicType
    {
        HumanReload, HumanMelee, HumanShoot, HumanDead, HumanMeleeKill, HumanStartPVP,
        BanditReload, BanditMelee, BanditShoot, BanditDead, BanditMeleeKill, BanditYouShellNotPass, BanditTruckSpawner,
        SoldierCapSpecial, Radio, HumanConfused, Berserker, Sorry, Repair, Rescue,
    }
}
