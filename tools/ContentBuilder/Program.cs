using ContentBuilder;

// Writes all art and content into bundles, as far as they have changed. Runs in the project's own folder.
if (args is not [var folder])
{
    Console.Error.WriteLine("ContentBuilder FOLDER");
    return 2;
}

try
{
    Workshop.Build(folder,
    [
        .. ToyShelves.All, MotionShelf.Motions, PortraitShelf.Portraits, GroundShelf.Grounds, PictureShelves.Skin, EffectShelf.Effects, .. SoundShelves.All,
        .. SceneShelves.In(folder),
    ]);
    return 0;
}
catch (ArgumentException error)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
