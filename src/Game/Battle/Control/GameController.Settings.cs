namespace Skelmoor;

public sealed partial class GameController
{
    public enum Mode { None, Campaign, PvP, CornFarm, WallMart, Halloween, Xmas, Rage, DPS }

    /// <summary>What the next battle is to be. The map fills it; it outlives battles, and what isn't of the mode may be old.</summary>
    public static GameControllerSettings Settings { get; } = new();

    public static bool IsWeeklyEventMode(Mode mode) => BattleMode.Examples.TryGetValue(mode, out var example) && example.IsWeeklyEvent;

    public sealed class GameControllerSettings
    {
        public Mode Mode { get; set; }

        /// <summary>The mission that is fought, or lends its road; none in weekly events.</summary>
        public MissionInfo? Mission { get; set; }

        public PVPBattleSettings? PVPSettings { get; private set; }
        public DPSManager.BattleSettings? DPSSettings { get; private set; }

        /// <summary>The player's deck; none means the one that the player chose. Tools and tests bring their own.</summary>
        public IReadOnlyList<CreatureType>? Deck { get; set; }

        public IReadOnlyList<CreatureType> PlayerDeck => Deck ?? UnitsManager.Instance.UnitsSelectedForBattle;

        /// <summary>A trial without a player: whatever comes of the battle, nothing is won or lost.</summary>
        public bool IsTrial => Deck != null;

        /// <summary>For tools and tests that play as the player does, and have no use for the driver's advice.</summary>
        public bool SkipsTutorials { get; set; }

        /// <summary>Nothing was paid for the way to this battle, as a new player's first.</summary>
        public bool WasFree { get; set; }

        /// <summary>Levels and upgrades of the player's units.</summary>
        public CreatureUpgradesProvider PlayerUpgrades { get; set; } = new CreatureUpgradesProvider.FromCurrentUser();

        /// <summary>Health of the bus; 0 is what the garage made of it.</summary>
        public int BusDurability { get; set; }

        public void SetWeeklyEvent(Mode mode) => (Mode, Mission, Deck) = (mode, null, null);

        /// <summary>The next battle is the first of this series.</summary>
        /// <param name="isTrial">for tools: the player's deck has the levels that it names, and nothing is recorded</param>
        public void SetPVP(PVPBattleSettings series, bool isTrial = false)
        {
            (Mode, Mission, Deck) = (Mode.PvP, MissionsStorage.Instance.GetMission(PVPManager.PVPMissionId), isTrial ? [] : null);
            PVPSettings = series;
        }

        /// <summary>The next battle measures damage, for developers. The arena lends its place.</summary>
        public void SetDPS(DPSManager.BattleSettings run)
        {
            (Mode, Mission, Deck) = (Mode.DPS, MissionsStorage.Instance.GetMission(PVPManager.PVPMissionId), null);
            DPSSettings = run;
        }

        /// <summary>The player's own campaign battle, with the deck that was chosen.</summary>
        public void SetCampaign(MissionInfo mission)
        {
            Mode = Mode.Campaign;
            Mission = mission;
            Deck = null;
            WasFree = false;
        }
    }
}
