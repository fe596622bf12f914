using StarsRoadConfig = Skelmoor.StarsManager.StarsRoadConfig;

namespace Skelmoor;

/// <summary>A section of the stars road, from one milestone to the next, with the reward at its end.</summary>
public sealed class StarsProgressBarPart : Component
{
    const float Length = 112, BarY = 19;

    /// <summary>Extra width of a set's card, on each side.</summary>
    const float BigCardExtraWidth = 20;

    FillBar bar = null!;
    Image star = null!;

    public required StarsRoadConfig Config { get; init; }
    public required Action<string, StarsRewardButton> WantToSpawnBalloon { private get; init; }
    public required Action Clicked { private get; init; }

    /// <summary>The reward at the end; null until the section has been in view.</summary>
    public StarsRewardButton? Button { get; private set; }

    /// <summary>The player's progress in this section, from 0 to 1.</summary>
    public float Progress
    {
        get
        {
            int before = Road.GetPreviousMilestoneStars(Config);
            float earnedStars = (Road.Stars ?? 0) - before;
            return Math.Clamp(earnedStars / (Config.Stars - before), 0, 1);
        }
    }

    public float MilestoneX => StartX + Object.Rect.SizeDelta.X;

    /// <summary>The x of the player's progress.</summary>
    public float ProgressX => float.Lerp(StartX, MilestoneX, Progress);

    float StartX => Object.Rect.AnchoredPosition.X;

    static StarsManager Road => StarsManager.Instance;

    /// <summary>Adds a section, whose content is created when it is first activated.</summary>
    public static StarsProgressBarPart Add(
        SceneObject parent, StarsRoadConfig config, float x, Action<string, StarsRewardButton> wantToSpawnBalloon, Action onClicked)
    {
        // the cards of this milestone and of the previous one extend into the section
        var neighbours = Road.RoadElements.Where(it => it.ConfigIndex == config.ConfigIndex || it.ConfigIndex == config.ConfigIndex - 1);
        int bigCardCount = neighbours.Count(UnlocksSet);
        var root = parent.AddRect(config.ID, TextAnchor.LowerLeft, x, 0, Length + bigCardCount * BigCardExtraWidth, 0).Object;
        root.Active = false;
        // The star at the end overlaps the next section, which is therefore behind this one, but in front of the scenery.
        root.SiblingIndex = 1;
        return root.Add(new StarsProgressBarPart { Config = config, WantToSpawnBalloon = wantToSpawnBalloon, Clicked = onClicked });
    }

    static bool UnlocksSet(StarsRoadConfig config) =>
        config.MainReward.Features.Any(it => FeaturesLocker.Instance.GetTypeByID(it) == FeaturesLocker.FeatureTypes.Set);

    /// <summary>Whether any part of the section, or of the card at its end, is between these edges.</summary>
    public bool Overlaps(float left, float right) => StartX < right && MilestoneX + Length > left;

    protected override void OnCreate()
    {
        bar = Object.AddBar("star", "", TextAnchor.LowerLeft, 0, BarY, Object.Rect.SizeDelta.X, 13);

        var end = Object.AddRect("milestone", TextAnchor.LowerRight, 0, BarY + 6.5f, 0, 0).Object;
        end.AddImage("ui/bar-frame", TextAnchor.LowerCenter, 0, 0, 7, 46);
        star = end.AddStar(isWon: false, TextAnchor.MiddleCenter, 0, 1, scale: 1.05f);
        end.AddCaption($"{Config.Stars}", TextAnchor.MiddleCenter, 0, -1, maxWidth: 19, size: 13);
        Button = StarsRewardButton.Add(end, Config, 38);
        Button.WantToSpawnBalloon += WantToSpawnBalloon;
        Button.Clicked += Clicked;

        if (!Game.IsProduction)
            end.AddBlueButton("dev", TextAnchor.MiddleCenter, 32, 20, 30, 18, size: 8).Clicked = RequireDebugClaim;
    }

    protected override void OnEnable() => Setup();

    public void Setup()
    {
        bar.Value = Progress;
        star.Sprite = Assets.GetSprite(Progress == 1 ? "ui/star-full" : "ui/star-empty");
        Button!.Setup();
    }

    /// <summary>Gives all stars and gifts up to here, for developers.</summary>
    void RequireDebugClaim()
    {
        Road.AddCheatStars(Math.Max(0, Config.Stars - (Road.Stars ?? 0)));
        while (Road.NextToClaim(Config.Stars) is { } next)
        {
            // refused if the table isn't in the order of stars
            if (Road.ClaimProgress(next.ConfigIndex, animate: false) == null)
                return;
        }
    }
}
