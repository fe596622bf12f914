namespace Skelmoor;

/// <summary>
/// A text that disappears after a fixed time. <c>./workbench check</c> finds those that can't be read by then: each class that shows such
/// texts lists them in a static property <c>TimedTexts</c>.
/// </summary>
/// <param name="Seconds">how long the text is fully visible</param>
public readonly record struct TimedText(string Key, double Seconds);
