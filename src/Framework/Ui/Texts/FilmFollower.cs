namespace Zuz.UI;

/// <summary>Begins whenever its film does.</summary>
public abstract class FilmFollower : Component
{
    public FilmPlayer? player;

    private FilmPlayer? heard;

    public abstract void Player_started(FilmPlayer source);

    public virtual void Player_errorReceived(FilmPlayer source, string message) { }

    /// <summary>Scripts name the film when this lives already, and may have started it since; for the next film they name another one.</summary>
    protected override void OnChanged()
    {
        if (player == heard) return;
        Leave();
        heard = player;
        if (heard == null) return;
        heard.Started += Player_started;
        heard.Failed += Player_errorReceived;
        if (heard.IsPlaying) Player_started(heard);
    }

    protected override void OnDestroy() => Leave();

    private void Leave()
    {
        if (heard == null) return;
        heard.Started -= Player_started;
        heard.Failed -= Player_errorReceived;
    }
}
