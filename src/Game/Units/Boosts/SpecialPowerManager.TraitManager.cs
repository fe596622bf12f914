namespace Skelmoor;

public sealed partial class SpecialPowerManager
{
    /// <summary>Powers that give the unit a behaviour that other units have built in.</summary>
    public static class TraitManager
    {
        public enum TraitType { None, EliteTeamBoost, Berserker }

        public sealed record TraitValue(TraitType Trait) : PowerArguments
        {
            public override object[] DescriptionArgs =>
                Trait == TraitType.Berserker ? [Percent(BattleParams.Instance.BerserkerAnimationBoost - 1)] : [];

            public override void Execute(CommonUnitBehaviour unit)
            {
                if (unit is not CommonHumanBehaviour human)
                    return;

                // A power that triggers on every kill adds the behaviour only once.
                if (Trait == TraitType.Berserker && human.Object.Get<BerserkerTraitBehaviour>() == null)
                    human.Object.Add<BerserkerTraitBehaviour>().Init(human);
                else if (Trait == TraitType.EliteTeamBoost)
                    human.SetCustomMainLoopAction(GetSpecialClip(human), () => SoldierCapBehaviour.ApplyEliteBonusToUnitTeam(human));
            }

            public override void Revert(CommonUnitBehaviour unit)
            {
                if (Trait == TraitType.Berserker)
                    unit.Object.Get<BerserkerTraitBehaviour>()?.Remove();
            }

            /// <summary>Returns the unit's "Super" clip, or its special one if it has none.</summary>
            static int GetSpecialClip(CommonHumanBehaviour human) =>
                human.BattleUnit.Animator.HasState(ClipData.HashSuper) ? ClipData.HashSuper : human.ClipSpecial;
        }

        internal static TraitValue ParseData(string[] args) => new(EnumUtils.Parse<TraitType>(args[0]));
    }
}
