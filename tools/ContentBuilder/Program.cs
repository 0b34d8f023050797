using System.Reflection;
using ContentBuilder;

// Writes all art and content into bundles, or only what one game needs, as far as they have changed. Runs in the project's own folder.
if (args is not [var folder, .. { Length: <= 1 } games])
{
    Console.Error.WriteLine("ContentBuilder FOLDER [GAME]");
    return 2;
}

try
{
    var names = Workshop.Build(folder,
    [
        .. ToyShelves.All, MotionShelf.Motions, PortraitShelf.Portraits, AboveShelf.Above, GroundShelf.Grounds, PictureShelves.Skin, EffectShelf.Effects,
        .. TextShelf.All, .. SoundShelves.All, ScriptShelf.Scripts, .. RecordingShelves.All, .. SceneShelves.All,
    ], games.FirstOrDefault());
    GameBundles.Write(folder, names);
    return 0;
}
catch (Exception error)
{
    // Many things are made at the same time; only the first mistake matters.
    while (error is AggregateException or TargetInvocationException) error = error.InnerException!;
    // Whoever writes content made that one; the rest is for whoever writes its words.
    Console.Error.WriteLine(error.GetType() == typeof(ArgumentException) ? error.Message : error);
    return 1;
}
