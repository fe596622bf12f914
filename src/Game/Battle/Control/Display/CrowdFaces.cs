namespace Skelmoor;

/// <summary>
/// Tracks where the faces of all units are on the screen. Bars, signs, numbers and balloons avoid them, because players recognise people
/// by their faces.
/// </summary>
public sealed class CrowdFaces
{
    /// <summary>The face of a unit of average height, measured down from its bar. Hats and caps may be hidden.</summary>
    const float Top = 11, Bottom = 28, HalfWidth = 9;

    readonly List<Area> faces = [];

    public void AddTo(List<Area> taken) => taken.AddRange(faces);

    /// <summary>Updates the faces of this crowd.</summary>
    public void Look(List<CommonUnitBehaviour> crowd)
    {
        faces.Clear();
        foreach (var unit in crowd)
        {
            if (!unit.IsDead)
                faces.Add(FaceOf(unit));
        }
    }

    public static Area FaceOf(CommonUnitBehaviour unit)
    {
        var at = unit.SeenXYZ;
        float top = ApplySpriteOffsetY.Get(at.Z) + unit.SpawnBarOffset;
        float size = unit.SpawnBarOffset / CreaturesOffsets.UsualHeight;
        float middle = at.X + unit.HeadAside;
        return new Area(middle - HalfWidth * size, top - Bottom * size, middle + HalfWidth * size, top - Top * size);
    }

    public bool IsFree(Area room) => Find(room) == null;

    /// <returns>a face that this area would hide; null if there is none</returns>
    public Area? Find(Area room)
    {
        foreach (var face in faces)
        {
            if (face.Overlaps(room))
                return face;
        }
        return null;
    }
}
