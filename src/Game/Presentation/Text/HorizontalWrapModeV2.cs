namespace Skelmoor.KORV;

/// <summary>How a text handles lines wider than its rectangle.</summary>
public enum HorizontalWrapModeV2 { Wrap, Overflow, TruncateAndAddDots }
