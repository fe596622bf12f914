namespace Skelmoor.KORV;

/// <summary>What a text does when a line is wider than its rectangle.</summary>
public enum HorizontalWrapModeV2 { Wrap, Overflow, TruncateAndAddDots }
