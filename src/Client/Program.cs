using Client;

return App.Run(args);
