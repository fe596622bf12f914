using System.Text.Json.Nodes;
using Skelmoor.Debugging;
using Skelmoor.Services;
using Prize = Skelmoor.PVPRewards.RewardType;

namespace Skelmoor.Workbench;

/// <summary>
/// Wins fights and ends leagues in the whole game, and kills the game a few frames after the arena's answer: before the prize is paid, or
/// before it is saved. In the end the player must own exactly what the service announced.
/// </summary>
sealed class ArenaPay
{
    const int Rounds = 60, HoursBetween = 25;

    /// <summary>The game is killed before this many frames have passed.</summary>
    const int MaxFrames = 12;

    /// <summary>Used instead of a number of frames: until the arena has answered.</summary>
    const int UntilAnswer = int.MaxValue;

    /// <summary>The announced prizes, by occasion.</summary>
    readonly Dictionary<string, QuestReward> announcedPrizes = [];
    int hoursAhead, fightNumber, fightLeague;

    static PVPManager Arena => PVPManager.Instance;

    static (int Coins, int Boxes) Owned =>
        (MoneyManager.Instance.Coins, Enum.GetValues<Shop.Box>().Sum(Shop.Instance.GetUnopenedAssistantPacksCount));

    public static bool Run() => TempDataFolder.Use(() => new ArenaPay().Play());

    bool Play()
    {
        Start();
        var before = Owned;

        // the first visit sends the player's defence, which the arena requires
        Arena.NeedSendDeck = true;
        Visit(UntilAnswer);

        for (int round = 0; round < Rounds; round++)
        {
            // in half of the rounds a day has passed, so the league has ended
            hoursAhead += Random.Shared.Next(2) * HoursBetween;
            Start();

            if (Random.Shared.Next(2) == 0)
                Visit(Random.Shared.Next(MaxFrames));
            else
                Fight(Random.Shared.Next(MaxFrames));
        }

        // three visits without a kill pay what is still due: a fight's prize, a league's, and that of the next league
        for (int visit = 0; visit < 3; visit++)
        {
            Start();
            Visit(UntilAnswer);
        }

        // only what has been saved counts
        Start();

        int coins = Owned.Coins - before.Coins;
        int boxes = Owned.Boxes - before.Boxes;
        int coinsDue = announcedPrizes.Values.Sum(it => it.Currencies.GetValueOrDefault(InGameCurrencies.Coins));
        int boxesDue = announcedPrizes.Values.Sum(it => it.Packs.Values.Sum());
        Console.WriteLine($"killed {Rounds} times in the arena: {announcedPrizes.Count} prizes, "
            + $"coins {coins} of {coinsDue}, boxes {boxes} of {boxesDue}");

        bool isPaidExactly = coins == coinsDue && boxes == boxesDue;
        bool hadEnoughPrizes = announcedPrizes.Count > Rounds / 4;
        return isPaidExactly && hadEnoughPrizes;
    }

    void Start()
    {
        WholeGame.Start(hoursAhead: hoursAhead);
        ServiceHosts.Register(PVPServer.Host, ForwardAndRecordPrizes);
        TutorialStorage.Instance.PassAll();
    }

    /// <summary>Forwards a request to the arena, and records the announced prizes even if the game never receives them.</summary>
    RawResponse ForwardAndRecordPrizes(ServiceRequest request)
    {
        var requestBody = ServiceJson.ReadObject(request.Body);
        var answer = RivalServices.Arena.Handle(request);
        if (answer.Code != 200 || JsonNode.Parse(answer.Body) is not { } response)
            return answer;

        if (response["StatusData"] is { } result)
        {
            var kind = (int)response["Status"]! == StatusData.NotPromoted ? Prize.SimpleReward : Prize.CoolReward;
            announcedPrizes[$"period {result["Number"]}"] = PVPRewards.Instance.GetReward(kind, (int)result["OldLeague"]!);
            if (result["SeasonEndData"] is { } season)
            {
                int oldLeague = (int)season["OldLeague"]!;
                announcedPrizes[$"season {result["Number"]}"] = PVPRewards.Instance.GetReward(Prize.SeasonReward, oldLeague);
            }
        }

        if ($"{requestBody["Cmd"]}" == nameof(PVPServer.CommandType.EndFightUser))
            announcedPrizes[$"fight {fightNumber}"] = PVPRewards.Instance.GetReward(Prize.EndBattleReward, fightLeague);

        return answer;
    }

    /// <summary>Opens the league's screen, which pays the prizes. Runs this many frames, or <see cref="UntilAnswer"/>.</summary>
    static void Visit(int frames)
    {
        bool hasAnswer = false;
        WholeGame.RunUntil(() => MenuManager.Instance.Exists());

        Arena.GetStatus(force: true, (room, deck, status, details) =>
        {
            hasAnswer = true;
            var menu = MenuManager.Instance.Present<PVPMenu>()!;
            menu.ApplyStatus(room, deck, status, details);
        });

        if (frames == UntilAnswer)
            WholeGame.RunUntil(() => hasAnswer);
        else
            RunFrames(frames);
    }

    static void RunFrames(int count)
    {
        for (int i = 0; i < count; i++)
            Frame.Run(Clock.StepLength);
    }

    /// <summary>Reports a win against the first rival whose medal the player doesn't have.</summary>
    void Fight(int frames)
    {
        Visit(UntilAnswer);
        if (Arena.RoomCache is not { } room)
            return;

        var undefeated = Enumerable.Range(0, room.UserIds.Count).Except([.. room.CurUserMedals, room.CurUserIdx]);
        if (room.GetIds(undefeated).FirstOrDefault() is not { } rival)
            return;

        bool hasBegun = false;
        PVPServer.Instance.BeginFightUser(rival, answer => hasBegun = answer.Deck != null);
        // enough for the answer to arrive
        RunFrames(5);
        if (!hasBegun)
            return;

        fightNumber++;
        fightLeague = room.League;

        var enemy = new PVPEnemy(rival, Nick: "", Deck: [], BusPaint: default, EquippedParts: [], AlreadyDefeated: false);
        var settings = new PVPBattleSettings(PVPBattleSettings.BattleMode.User, [], [enemy], instaPromoteWins: -1, room.League);
        Arena.SaveFightResult(settings, [rival], isCompleted: true);
        Arena.ReportFight();
        RunFrames(frames);
    }
}
