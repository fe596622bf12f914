namespace Skelmoor;

/// <summary>Detaches an effect from the object that created it, and moves it to the world or to the effects on the ground.</summary>
public sealed class ApplyParentByCategory : Component
{
    /// <summary>
    /// The new parent. "Time order" means the effects on the ground, where newer ones cover older ones. "Apply offset" is for an effect
    /// that isn't raised by its depth yet.
    /// </summary>
    public enum ParentCategory { None, World, TimeOrderEffectsApplyOffset, TimeOrderEffects, TimeOrderApplyOnFreeze }

    public ParentCategory Category { get; init; }

    protected override void OnStart() => ApplyCategory(Category);

    public void ApplyCategory(ParentCategory category)
    {
        switch (category)
        {
            case ParentCategory.World:
                Object.SetParent(null);
                break;
            case ParentCategory.TimeOrderEffectsApplyOffset:
                Object.WorldPosition = ApplySpriteOffsetY.Get(Object.WorldPosition);
                AddToGround();
                break;
            case ParentCategory.TimeOrderEffects:
                AddToGround();
                break;
            case ParentCategory.TimeOrderApplyOnFreeze:
                // The effect moves to the ground when its picture has stopped changing.
                Object.Require<Animator>().Freeze += AddToGround;
                break;
        }
    }

    void AddToGround() => GameController.Instance.StackedEffects.Push(Object);
}
