/*
 * Draws one page of the book stopped partway through a turn, with a row of choices for how far it
 * has turned. The choices change the same leaf that Build puts on the canvas.
 */
namespace Skelmoor.Debugging;

/// <summary>A page of the encyclopedia, paused while it is being turned.</summary>
sealed class LeafPage : GalleryPage
{
    static readonly float[] progressSteps = [0, 0.1f, 0.3f, 0.5f, 0.7f, 0.9f, 1];

    readonly ZombiepediaPageGraphics leaf = new() { Direction = 1, Progress = 0.3f };

    public static IEnumerable<NamedPage> Pages => [new("book:leaf", () => new LeafPage())];

    public override void Build()
    {
        var canvas = AddCanvas();
        canvas.AddRect("leaf", TextAnchor.MiddleCenter, 0, -20, 2 * ZombiepediaPage.Size.X, ZombiepediaPage.Size.Y).Object.Add(leaf);
    }

    public override IReadOnlyList<IReadOnlyList<Choice>> Rows => [[.. progressSteps.Select(CreateChoice)]];

    /// <summary>
    /// Comparing floats exactly works here because the value compared is the one that was assigned.
    /// The initial 0.3f equals a step, so "30 %" is current at the start.
    /// </summary>
    Choice CreateChoice(float progress) => new($"{100 * progress:0} %", () => leaf.Progress = progress, () => leaf.Progress == progress);
}
