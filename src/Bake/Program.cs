using System.Globalization;
using Skelmoor.Bake;

// the content is the same wherever it is baked
CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;

if (args is ["libraries", var list, .. var libraries])
{
    // each name is followed by the library's path
    var lines = libraries.Chunk(2).Select(pair => ContentManifest.FormatLine(name: pair[0], File.ReadAllBytes(pair[1])));
    File.WriteAllLines(list, lines);
    return 0;
}

if (args is not [var content, var target, var cache])
{
    Console.WriteLine("usage: Skelmoor.Bake CONTENT TARGET CACHE   bakes what changed");
    Console.WriteLine("       Skelmoor.Bake libraries FILE [NAME LIBRARY]...   lists what the program loads, for it to check");
    return 2;
}

Directory.CreateDirectory(target);

// two builds at once take turns
using var turn = BakeLock.Acquire(target.TrimEnd('/', '\\') + ".lock");

var baker = new Baker(content, target, cache);
if (baker.Bake())
{
    BakeReport.PrintUnsupported(baker.Unsupported);
    return 0;
}

BakeReport.PrintFaults(content, baker.Faults);
return 1;
