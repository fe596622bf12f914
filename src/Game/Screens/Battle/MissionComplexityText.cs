namespace Skelmoor;

/// <summary>How hard a mission is: a degree out of all that there are, and its name.</summary>
public sealed class MissionComplexityText : Component
{
    /// <summary>How much white is mixed into the colour, so that the darker ones can be read on blue.</summary>
    const float Lightening = 0.6f;

    public required TextV2 ComplexityLabel { get; init; }

    public static MissionComplexityText Add(SceneObject parent, TextAnchor side, float x, float y)
    {
        var label = parent.AddSentence("", side, x, y);
        return label.Object.Add(new MissionComplexityText { ComplexityLabel = label });
    }

    public void InitForMission(MissionInfo mission)
    {
        string name = Texts.Get($"quest.complexity.{mission.MissionComplexity}");
        ComplexityLabel.Text = Texts.Fill("quest.danger", mission.MissionComplexity + 1, Colors.MissionComplexitiesColors.Count, name);
        ComplexityLabel.Color = Color.Lerp(Colors.MissionComplexitiesColors[mission.MissionComplexity], Color.White, Lightening);
    }
}
