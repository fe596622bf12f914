using Skelmoor.Bake;

if (args is not [var content, var target, var cache])
{
    Console.WriteLine("usage: Skelmoor.Bake CONTENT TARGET CACHE");
    return 2;
}
var baker = new Baker(content, target, cache);
if (baker.Bake())
    return 0;
// in this form the build shows each as an error of its file
foreach (var (file, reason) in baker.Faults.Sorted)
    Console.WriteLine($"{Path.GetFullPath(file, Path.GetFullPath(content))}: error : {reason}");
return 1;
