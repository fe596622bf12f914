namespace Skelmoor;

/// <summary>Shows one of its object's children: one of several looks of the same element.</summary>
public sealed class SectionSelector : Component
{
    /// <summary>The number of the child that shows, or -1. Can't be set beyond the last child, nor while the component is off.</summary>
    public int ActiveSectionIndex
    {
        get
        {
            if (!Object.ActiveInTree)
                return -1;
            for (int i = 0; i < Object.Children.Count; i++)
            {
                if (Object.Children[i].Active)
                    return i;
            }
            return -1;
        }
        set
        {
            if (!Enabled || value >= Object.Children.Count)
                return;
            for (int i = 0; i < Object.Children.Count; i++)
                Object.Children[i].Active = i == value;
        }
    }
}
