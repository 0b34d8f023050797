namespace Zuz.Battle;

/// <param name="pos">Of the screen.</param>
/// <returns>Whether the tap was for it.</returns>
public delegate bool ClickHandler(Vector2 pos);

/// <summary>Hands taps on the stage to whoever waits for one, the latest first.</summary>
public class BattleInput : Component
{
    public static bool s_EnableInput = true;

    public BattleComponentHub? hub;
    public List<ClickHandler> clickHandlers = [];

    public void RegisterOnClickHandler(ClickHandler handler) => clickHandlers.Add(handler);

    public void DeregisterOnClickHandler(ClickHandler handler) => clickHandlers.Remove(handler);

    public void ExcuteOnClick(Vector2 pos)
    {
        for (var i = clickHandlers.Count - 1; i >= 0; i--)
        {
            // A handler may take others out.
            if (i >= clickHandlers.Count) continue;
            try
            {
                if (clickHandlers[i](pos)) return;
            }
            catch (Exception error)
            {
                // Whoever waits below it would wait for ever.
                Log.Exception(error, this);
            }
        }
    }

    public void UpdateTouch()
    {
        if (World.Input.Touches is [{ Phase: TouchPhase.Ended } touch]) ExcuteOnClick(touch.Position);
    }

    protected override void OnUpdate()
    {
        if (s_EnableInput) UpdateTouch();
    }
}
