namespace Skelmoor;

public partial class UnitReplics
{
    /// <summary>When somebody on the road says a line.</summary>
    public enum ReplicType
    {
        HumanReload, HumanMelee, HumanShoot, HumanDead, HumanMeleeKill, HumanStartPVP,
        BanditReload, BanditMelee, BanditShoot, BanditDead, BanditMeleeKill, BanditYouShellNotPass, BanditTruckSpawner,
        SoldierCapSpecial, Radio, HumanConfused, Berserker, Sorry,
    }
}
