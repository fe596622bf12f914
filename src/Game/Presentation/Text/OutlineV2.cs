using System.Runtime.InteropServices;

namespace Skelmoor;

/// <summary>Outlines the graphic on the same object with eight shifted copies behind it, in one colour.</summary>
public sealed class OutlineV2 : Component, IMeshEffect
{
    const float DownShadowAlpha = 0.25f;

    static readonly Vector2[] directions = [new(1, 0), new(-1, 0), new(0, 1), new(0, -1), new(1, 1), new(-1, 1), new(-1, -1), new(1, -1)];
    static readonly Vector2 downShadowOffset = new(0, -2);
    static readonly List<Vertex> tempVertices = [];

    public Color EffectColor { get; set; } = Color.Black.WithAlpha(0.5f);

    /// <summary>Whether to add another, faint copy further down.</summary>
    public bool ExtraDownShadow { get; set; }

    /// <summary>Whether the copies are shifted by <see cref="Bold"/> units instead of one.</summary>
    public bool FatShadow { get; set; }
    public int Bold { get; set; } = 1;

    public void ModifyMesh(List<Vertex> mesh)
    {
        tempVertices.AddRange(mesh);
        mesh.Clear();

        int distance = FatShadow ? Bold : 1;
        foreach (var direction in directions)
            AddCopy(mesh, direction * distance, EffectColor);

        if (ExtraDownShadow)
            AddCopy(mesh, downShadowOffset, EffectColor.WithAlpha(EffectColor.A * DownShadowAlpha));

        mesh.AddRange(tempVertices);
        tempVertices.Clear();
    }

    static void AddCopy(List<Vertex> mesh, Vector2 offset, Color color)
    {
        uint tint = color.Premultiplied;
        foreach (ref readonly var corner in CollectionsMarshal.AsSpan(tempVertices))
            mesh.Add(corner with { X = corner.X + offset.X, Y = corner.Y + offset.Y, Tint = tint });
    }
}
