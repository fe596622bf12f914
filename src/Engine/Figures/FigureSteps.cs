namespace Skelmoor.Engine;

/// <summary>
/// Sorts the bones and limbs of a figure so that each comes after those it depends on. A step is the index of a bone, or the complement of
/// a limb's.
/// </summary>
static class FigureSteps
{
    public static int[] Sort(Bone[] bones, Limb[] limbs)
    {
        var steps = new List<int>();
        bool[] placed = new bool[bones.Length];

        void Place(int bone)
        {
            bool isWholeFigure = bone >= bones.Length;
            if (isWholeFigure || placed[bone])
                return;

            placed[bone] = true;
            Place(bones[bone].Parent);
            steps.Add(bone);
        }

        for (int i = 0; i < limbs.Length; i++)
        {
            var limb = limbs[i];
            if (limb.Weapon >= 0)
                Place(limb.Weapon);

            Place(limb.Upper);

            // The step of the limb itself positions the bones below.
            placed[limb.Lower] = true;
            if (limb.Foot >= 0)
                placed[limb.Foot] = true;

            steps.Add(~i);
        }

        for (int bone = 0; bone < bones.Length; bone++)
            Place(bone);

        return [.. steps];
    }
}
