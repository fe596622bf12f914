/*
 * Checks where the doll's joints are for a given state and time, and how a new state blends in.
 * Calculate fills the one pose that a test works with, and Joint then reads positions from it, so
 * each reading belongs to the latest calculation. The test framework creates a new instance for
 * each case, so no saved pose carries over.
 */
namespace Skelmoor.Tests;

/// <summary>Compares poses with numbers from the artists' preview tool, so that the game shows what artists see there.</summary>
public sealed class PoseTests
{
    readonly Pose pose = new(Doll.Figure);

    Vector2 Joint(string bone) => pose.GetJointPosition(Doll.Figure.FindBone(bone));

    void Calculate(string state, double time, float blendWeight = 1) =>
        pose.Calculate(Doll.Figure.FindState(Animator.Hash(state))!, time, blendWeight);

    /// <summary>
    /// The expected numbers are rounded to three decimals, which alone can shift a point by about
    /// 0.0007.
    /// </summary>
    static void AssertNear(Vector2 expected, Vector2 actual) =>
        Assert.True(Vector2.Distance(expected, actual) < 0.002, $"{expected} expected, {actual} found");

    /// <summary>
    /// Time is a fraction of the clip, not seconds: 1.3 is 0.3 in the second round of "Move", while
    /// "Melee" doesn't loop and stays at its end at 1.5. There only the far elbow and palm differ
    /// from time 0, because the grip has gone from 0 to 1. At grip 0 the forearm, 6 long, hangs
    /// from (3, 19) at 35 degrees, which puts the palm at (3 + 3.441, 19 - 4.915).
    /// </summary>
    [Theory]
    [InlineData("Move", 0, 0.266, 7.894, 2.304, 2.251, 1.336, 27.386, 22.584, 19.927, 9.128, 21.838, 14.728, 19.684)]
    [InlineData("Move", 0.35, -2.750, 8.032, -3.743, 2.114, 0.299, 27.991, 22.341, 21.108, 8.442, 22.861, 14.119, 20.919)]
    [InlineData("Move", 0.55, -3.508, 7.728, -6.154, 2.343, -0.499, 27.536, 22.117, 21.140, 7.895, 22.745, 13.626, 20.968)]
    [InlineData("Move", 1.3, -2.310, 8.197, -2.864, 2.223, 0.540, 28.187, 22.402, 21.165, 8.604, 22.958, 14.264, 20.967)]
    [InlineData("Melee", 0, -1.878, 8.001, -2.000, 2.002, 0.500, 28.000, 16.104, 15.724, 3.000, 19.000, 6.441, 14.085)]
    [InlineData("Melee", 0.2, -1.106, 8.034, -1.987, 2.099, -1.507, 29.448, 21.748, 32.539, 5.295, 21.887, 10.659, 19.199)]
    [InlineData("Melee", 0.37, -0.243, 8.169, -1.894, 2.401, 1.649, 30.261, 25.600, 26.772, 8.356, 22.363, 13.570, 19.395)]
    [InlineData("Melee", 0.5, -0.266, 8.164, -1.898, 2.391, 6.312, 29.565, 22.066, 17.855, 8.820, 19.711, 12.207, 14.758)]
    [InlineData("Melee", 1.5, -1.878, 8.001, -2.000, 2.002, 0.500, 28.000, 16.104, 15.724, 6.311, 19.996, 9.823, 15.131)]
    public void Joints_are_where_the_artists_preview_shows_them(
        string state, double time, float kneeX, float kneeY, float footX, float footY, float headX, float headY,
        float muzzleX, float muzzleY, float elbowX, float elbowY, float palmX, float palmY)
    {
        Calculate(state, time);
        AssertNear(new(kneeX, kneeY), Joint("shin"));
        AssertNear(new(footX, footY), Joint("foot"));
        AssertNear(new(headX, headY), Joint("head"));
        AssertNear(new(muzzleX, muzzleY), Joint("flash"));
        AssertNear(new(elbowX, elbowY), Joint("forearm_far"));
        AssertNear(new(palmX, palmY), pose.GetEndPosition(Doll.Figure.FindBone("forearm_far")));
    }

    [Fact]
    public void A_new_state_blends_in_from_the_old_pose()
    {
        // Both reference positions are taken at full weight, before anything is saved.
        Calculate("Idle", 0);
        var before = Joint("head");
        Calculate("Melee", 0.42);
        var after = Joint("head");

        Calculate("Idle", 0);
        // Must come directly after "Idle" is calculated: this is the pose that weight 0 shows and
        // from which the others blend.
        pose.Save();
        Calculate("Melee", 0.42, blendWeight: 0);
        AssertNear(before, Joint("head"));
        Calculate("Melee", 0.42, blendWeight: 0.5f);
        // A margin of one unit on both sides rules out a jump to either pose; the head moves from
        // 0.5 to more than 6.
        Assert.InRange(Joint("head").X, before.X + 1, after.X - 1);
        Calculate("Melee", 0.42, blendWeight: 1);
        AssertNear(after, Joint("head"));
    }
}
