using Skelmoor.Bake;

if (args is not [var content, var target, var cache])
{
    Console.WriteLine("usage: Skelmoor.Bake CONTENT TARGET CACHE   bakes what changed");
    return 2;
}

Directory.CreateDirectory(target);
// two builds at once take turns
using var turn = BakeTurn.Wait(target.TrimEnd('/', '\\') + ".lock");
var baker = new Baker(content, target, cache);
if (baker.Bake())
{
    Listing.PrintLeftOut(baker.LeftOut);
    return 0;
}
Listing.PrintFaults(content, baker.Faults);
return 1;
