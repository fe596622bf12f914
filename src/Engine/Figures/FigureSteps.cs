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

        void Place(int slot)
        {
            bool isRootOrRoad = slot >= bones.Length;
            if (isRootOrRoad || placed[slot])
                return;

            placed[slot] = true;
            Place(bones[slot].Parent);
            steps.Add(slot);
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

        for (int slot = 0; slot < bones.Length; slot++)
            Place(slot);

        return [.. steps];
    }
}
