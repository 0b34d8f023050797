namespace Zuz.UI;

/// <summary>Begins whenever its film does.</summary>
public abstract class FilmFollower : Component
{
    public FilmPlayer? player;

    private FilmPlayer? heard;

    public abstract void Player_started(FilmPlayer source);

    public virtual void Player_errorReceived(FilmPlayer source, string message) { }

    protected override void OnCreate() => Listen();

    /// <summary>Scripts name the film when this lives already, and may have started it since.</summary>
    protected override void OnStart()
    {
        if (heard != null || player == null) return;
        Listen();
        if (player!.IsPlaying) Player_started(player);
    }

    protected override void OnDestroy()
    {
        if (heard == null) return;
        heard.Started -= Player_started;
        heard.Failed -= Player_errorReceived;
    }

    private void Listen()
    {
        heard = player;
        if (heard == null) return;
        heard.Started += Player_started;
        heard.Failed += Player_errorReceived;
    }
}
