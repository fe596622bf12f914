namespace Skelmoor;

/// <summary>A mission's difficulty, as a level out of the maximum and its name.</summary>
public sealed class MissionComplexityText : Component
{
    /// <summary>How much white is mixed into the colours, so that dark ones are readable on blue.</summary>
    const float Lightening = 0.6f;

    public required TextV2 ComplexityLabel { get; init; }

    public static MissionComplexityText Add(SceneObject parent, TextAnchor anchor, float x, float y)
    {
        var label = parent.AddSentence("", anchor, x, y);
        return label.Object.Add(new MissionComplexityText { ComplexityLabel = label });
    }

    public void InitForMission(MissionInfo mission)
    {
        string name = Texts.Get($"quest.complexity.{mission.MissionComplexity}");
        ComplexityLabel.Text = Texts.Format("quest.danger", mission.MissionComplexity + 1, Colors.MissionComplexitiesColors.Count, name);
        ComplexityLabel.Color = Color.Lerp(Colors.MissionComplexitiesColors[mission.MissionComplexity], Color.White, Lightening);
    }
}
