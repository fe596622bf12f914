using System.Diagnostics.CodeAnalysis;

namespace Skelmoor;

public sealed partial class GameController
{
    public enum Mode { None, Campaign, PvP, CornFarm, WallMart, Halloween, Xmas, Rage, DPS }

    /// <summary>Describes the next battle, filled in by the map. What its mode doesn't use may be left from an older battle.</summary>
    public static GameControllerSettings Settings { get; } = new();

    public static bool IsWeeklyEventMode(Mode mode) => BattleMode.Examples.TryGetValue(mode, out var example) && example.IsWeeklyEvent;

    public sealed class GameControllerSettings
    {
        public Mode Mode { get; set; }

        /// <summary>The mission that is fought, or that lends its road. Throws in weekly events, which have none.</summary>
        [AllowNull]
        public MissionInfo Mission
        {
            get => MissionOrNull ?? throw new InvalidOperationException("This battle has no mission.");
            set => MissionOrNull = value;
        }

        public MissionInfo? MissionOrNull { get; private set; }

        public PVPBattleSettings? PVPSettings { get; private set; }
        public DPSManager.BattleSettings? DPSSettings { get; private set; }

        /// <summary>The deck that a tool or test brings; null for the one that the player chose.</summary>
        public IReadOnlyList<CreatureType>? Deck { get; set; }

        public IReadOnlyList<CreatureType> PlayerDeck => Deck ?? UnitsManager.Instance.UnitsSelectedForBattle;

        /// <summary>Whether a tool or test fights, so that the result isn't recorded.</summary>
        public bool IsTrial => Deck != null;

        /// <summary>Leaves the lessons out, for tools and tests that play as the player does.</summary>
        public bool SkipsTutorials { get; set; }

        /// <summary>Whether the way to this battle cost no fuel, as a new player's first doesn't.</summary>
        public bool WasFree { get; set; }

        /// <summary>Levels and upgrades of the player's units.</summary>
        public CreatureUpgradesProvider PlayerUpgrades { get; set; } = new CreatureUpgradesProvider.FromCurrentUser();

        /// <summary>Health of the bus; 0 for what the garage made of it.</summary>
        public int BusDurability { get; set; }

        public void SetWeeklyEvent(Mode mode)
        {
            Mode = mode;
            Mission = null;
            Deck = null;
        }

        /// <summary>Makes the next battle the first of this series.</summary>
        /// <param name="isTrial">for tools: the player's deck has the levels that it names, and nothing is recorded</param>
        public void SetPVP(PVPBattleSettings series, bool isTrial = false)
        {
            Mode = Mode.PvP;
            Mission = MissionsStorage.Instance.GetMission(PVPManager.PVPMissionId);
            Deck = isTrial ? [] : null;
            PVPSettings = series;
        }

        /// <summary>Lets the next battle measure damage, for developers. The arena lends its road.</summary>
        public void SetDPS(DPSManager.BattleSettings run)
        {
            Mode = Mode.DPS;
            Mission = MissionsStorage.Instance.GetMission(PVPManager.PVPMissionId);
            Deck = null;
            DPSSettings = run;
        }

        /// <summary>Makes the next battle a mission of the campaign, with the deck that the player chose.</summary>
        public void SetCampaign(MissionInfo mission)
        {
            Mode = Mode.Campaign;
            Mission = mission;
            Deck = null;
            WasFree = false;
        }
    }
}
