using ContentBuilder;

// Writes all art and content into bundles, as far as they have changed. Runs in the project's own folder.
if (args is not [var folder])
{
    Console.Error.WriteLine("ContentBuilder FOLDER");
    return 2;
}

Workshop.Build(folder, [.. ToyShelves.All, MotionShelf.Motions, PortraitShelf.Portraits, PictureShelves.Skin, EffectShelf.Effects, .. SoundShelves.All]);
return 0;
