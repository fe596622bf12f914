namespace Skelmoor;

/// <summary>Shows one of its object's children, for an element with several looks.</summary>
public sealed class SectionSelector : Component
{
    /// <summary>Index of the visible child, or -1. Can't exceed the last child, or be set while the component is disabled.</summary>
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
