namespace Skelmoor;

/// <summary>Shows one of its object's children, for an element with several looks.</summary>
public sealed class SectionSelector : Component
{
    /// <summary>
    /// Index of the visible child; -1 if none is. Setting it does nothing if there is no such child, or while the component is disabled.
    /// </summary>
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
