namespace Quib;

/// <summary>A touch anywhere begins a level that is ready.</summary>
public class InputMgr : QuibMonoSingleton<InputMgr>
{
    public virtual void ClickScreen(Vector2 screenPosition)
    {
        if (Root.Any<QuibFlow>() is { state: "gamePre" } flow) flow.FireBeginRun();
    }

    protected override void OnUpdate()
    {
        if (World.Input.WentDown) ClickScreen(World.Input.Position);
    }
}
