namespace Skelmoor;

/// <summary>
/// Tracks where the faces of all units are on the screen. Bars, signs, numbers and balloons avoid them, because players recognise people
/// by their faces.
/// </summary>
public sealed class CrowdFaces
{
    /// <summary>The face of a unit of average height: its top and bottom, measured down from its bar. Hats may be hidden.</summary>
    const float TopDistance = 11, BottomDistance = 28, HalfWidth = 9;

    readonly List<Bounds> faces = [];

    public void AddTo(List<Bounds> taken) => taken.AddRange(faces);

    public void Update(List<CommonUnitBehaviour> crowd)
    {
        faces.Clear();

        foreach (var unit in crowd)
        {
            if (!unit.IsDead)
                faces.Add(GetFace(unit));
        }
    }

    public static Bounds GetFace(CommonUnitBehaviour unit)
    {
        var position = unit.VisualXYZ;
        float scale = unit.RelativeHeight;
        float middle = position.X + unit.HeadOffsetX;
        float barY = ApplySpriteOffsetY.Get(position.Z) + unit.SpawnBarOffset;
        float bottom = barY - BottomDistance * scale;
        float top = barY - TopDistance * scale;
        return new Bounds(middle - HalfWidth * scale, bottom, middle + HalfWidth * scale, top);
    }

    public bool IsFree(Bounds area) => Find(area) == null;

    /// <returns>a face that this area would hide; null if there is none</returns>
    public Bounds? Find(Bounds area)
    {
        foreach (var face in faces)
        {
            if (face.Overlaps(area))
                return face;
        }

        return null;
    }
}
