using System.Runtime.InteropServices;

namespace Skelmoor;

/// <summary>Letters that rise from a hit and fade: its damage, or a crooked word for a great one.</summary>
public sealed class FxDamageText : BaseBattleUI
{
    public const float MoveTime = 1, MoveDist = 25;
    const float AlphaStartTime = 0.4f, AlphaHideDuration = 0.5f;

    /// <summary>Over everybody, whatever his depth: a number is for the player.</summary>
    const int OverAll = 2;

    readonly List<Vertex> verts = [];
    readonly LetterMesh mesh = new();
    BMFont font = null!;
    Matrix3x2 size;
    Tween? sequence;

    public required string Text { get; init; }

    /// <summary>Of the letters, in units.</summary>
    public float Size { get; init; } = 11;
    public Color Fill { get; init; } = Color.White;
    public Color Outline { get; init; } = Colors.DarkOutlineText;

    public static FxDamageText Make(SceneObject parent, Vector3 at, FxDamageText text)
    {
        var place = new SceneObject(text.Text, parent) { Position = at };
        return place.Add(text);
    }

    protected override void OnCreate()
    {
        Order = OverAll;
        Material = Material.Letters;
        font = FontsController.Instance.DefaultLibrary.GetFont(Size > 17 ? BMFont.FontFamily.Impact30 : BMFont.FontFamily.Impact15)!;
        size = Matrix3x2.CreateScale(Size / font.FontFile!.Info.Size);
        font.FillVerts(Text, new TextGenerationSettings { Color = Fill, TextAnchor = TextAnchor.MiddleCenter }, verts);
        mesh.Fill(CollectionsMarshal.AsSpan(verts), Outline);
        sequence = GetHideTween(this).OnComplete(Object.Destroy);
    }

    /// <summary>Up, quickly at first, and away.</summary>
    public static Sequence GetHideTween(Renderer it) => new Sequence()
        .Append(it.Object.TweenY(it.Object.Position.Y + MoveDist, MoveTime).Eased(Ease.OutCirc))
        .Insert(AlphaStartTime, it.TweenAlpha(0, AlphaHideDuration))
        .TiedTo(it.Object);

    protected override void Draw(SpriteBatch batch) => mesh.Draw(batch, font, size * Object.World);

    protected override void OnHiding() => sequence?.Kill();
}
