/*
 * Stores the level as "skill" in Config before it builds the "client" page, which gets a fixed 1
 * and so does not carry the choice itself.
 */
using Zuz.Base;

namespace Client.Start;

/// <summary>One skill after another, each again and again.</summary>
internal sealed class SkillsPage : Page
{
    public override string Name => "skills";

    public override string Group => "client";

    public override string About => "a skill of the card battles in a loop; --level tells which";

    public override void Build(World world, int level)
    {
        Config.SetConfig("skill", level);
        Find("client")!.Build(world, 1);
    }
}
